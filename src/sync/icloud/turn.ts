import { messageOr } from "#/lib/errorMessage";
import { readRecord, type SyncDevice, writeRecord } from "./device";

/** After this time without progress a cycle counts as stuck. */
const STUCK_MS = 300_000;

/** Who has the say. All windows share it: whoever removes it ends the running cycle. */
interface SyncTurn {
  id: string;
  /** Its last progress. */
  at: number;
  /** Somebody asked for a cycle meanwhile. */
  rerun?: boolean;
}

/** Something else has the say now: the cycle leaves everything as it is. */
export class CycleEnded extends Error {
  override name = "CycleEnded";
}

/** A host's database opens with the journal. */
export const isJournalClosed = (error: unknown): boolean => /database not open/i.test(messageOr(error, ""));

export interface Turn {
  /** Called directly before each write. Throws when the cycle has ended. */
  goOn(): void;
  isOver(): boolean;
  /** Gives the say back; answers whether another cycle is wanted. */
  end(): boolean;
}

/** One cycle at a time has a say, in all windows together. */
export function createTurns(device: SyncDevice) {
  const { records } = device;
  const read = () => readRecord<SyncTurn>(records, "qb_icloud_sync_turn");
  const write = (turn: SyncTurn) => writeRecord(records, "qb_icloud_sync_turn", turn);
  let mine: string | undefined;

  function take(rerun: boolean): Turn {
    const id = crypto.randomUUID();
    write({ id, at: device.now(), ...(rerun && { rerun }) });
    mine = id;
    const isOver = () => read()?.id !== id;
    return {
      isOver,
      goOn() {
        const turn = read();
        if (turn?.id !== id) throw new CycleEnded("Another cycle has the say");
        write({ ...turn, at: device.now() });
      },
      end() {
        const turn = read();
        if (turn?.id !== id) return false;
        records.remove("qb_icloud_sync_turn");
        return turn.rerun === true;
      },
    };
  }

  return {
    /** In this window. */
    isRunning: () => mine !== undefined && read()?.id === mine,

    /** Ends the running cycle before its next write. */
    endAll: () => records.remove("qb_icloud_sync_turn"),

    /**
     * Runs the cycle unless one is at it. That one runs another afterwards, however often it was asked. With
     * `first`, the running one has to end.
     */
    async run(cycle: (turn: Turn) => Promise<void>, { first = false } = {}): Promise<void> {
      let isStuck = false;
      const begin = async () => cycle(take(isStuck));
      if (!first) {
        if (await device.runAlone(begin, false)) return;
        const running = read();
        isStuck = running !== undefined && Math.abs(device.now() - running.at) > STUCK_MS;
        if (running && !isStuck) return write({ ...running, rerun: true });
        if (isStuck) console.warn("[ICloudSync] previous cycle looks stuck — resetting flag");
      }
      await device.runAlone(begin, true);
    },
  };
}

export type Turns = ReturnType<typeof createTurns>;
