import type { ChatArchiveCounts } from "#/bridge/contract/safe";
import { errorMessage, errorName } from "#/lib/errorMessage";
import { isPhone } from "#/lib/isPhone";
import { createStore } from "#/lib/store";
import {
  type ChatArchive,
  HostArchiveError,
  openChatArchive,
  openHostArchive,
  type WhatsAppImportSelection,
} from "./chatArchive";
import type { ShownAttachment } from "./shown";

/** A larger archive is read by the desktop host, where there is one. */
const HOST_ARCHIVE_BYTES = 524_288_000;

export type ImportNotice =
  | { kind: "chooseAgain" }
  | { kind: "tooLarge"; names: readonly string[] }
  | { kind: "select" | "scan" | "prepare" | "import"; detail: string };

interface ChatImportState {
  /** The parts of the archive that is waiting for the user's choice. */
  counts: ChatArchiveCounts | null;
  /** The archive's. */
  name: string;
  /** Stays as it was chosen for the next chat. */
  selection: WhatsAppImportSelection;
  /** While an archive is read. */
  percent: number | null;
}

interface ImportServices {
  /** Tells the user something; answers when it has been read. */
  tell(notice: ImportNotice): Promise<void>;
  /** Keeps the Safe from locking itself meanwhile. */
  whileBusy<T>(task: () => Promise<T>): Promise<T>;
}

/** Takes the parts of an exported chat over into a note. One archive at a time. */
export function createChatImport({ tell, whileBusy }: ImportServices) {
  const state = createStore<ChatImportState>({
    counts: null,
    name: "",
    selection: { chat: true, images: true, audios: true, videos: true },
    percent: null,
  });
  let pending: { archive: ChatArchive; add: (attachments: ShownAttachment[]) => void } | undefined;
  /** Goes up with each import: one that was called off sees another number. */
  let current = 0;
  /** The next archive waits for it. */
  let onAnswered = () => undefined as void;

  const drop = async () => {
    const dropped = pending;
    pending = undefined;
    current++;
    state.set({ counts: null, percent: null });
    await dropped?.archive.close();
  };

  async function open(file: File): Promise<ChatArchive | undefined> {
    if (file.size <= HOST_ARCHIVE_BYTES || isPhone()) return openChatArchive(file);
    await tell({ kind: "chooseAgain" });
    return openHostArchive();
  }

  /** Looks into the archive and asks which parts are wanted. `add` gets them. */
  async function scan(file: File, add: (attachments: ShownAttachment[]) => void): Promise<void> {
    await drop();
    const mine = current;
    state.set({ percent: 10 });
    try {
      const archive = await whileBusy(() => open(file));
      if (current !== mine) {
        await archive?.close();
        return;
      }
      pending = archive && { archive, add };
      state.set({ percent: null, counts: archive?.counts ?? null, name: file.name });
    } catch (error) {
      console.error("The exported chat can't be read:", errorName(error));
      if (current !== mine) return;
      await drop();
      const kind = error instanceof HostArchiveError ? error.step : "prepare";
      await tell({ kind, detail: kind === "prepare" ? "" : errorMessage(error) });
    }
  }

  return {
    state,
    scan,

    /** Several that were chosen together, one after the other. */
    async scanEach(files: readonly File[], add: (attachments: ShownAttachment[]) => void): Promise<void> {
      for (const file of files) {
        const answered = new Promise<void>((resolve) => (onAnswered = resolve));
        await scan(file, add);
        if (pending) await answered;
      }
    },

    select: (patch: Partial<WhatsAppImportSelection>) =>
      state.set({ selection: { ...state.get().selection, ...patch } }),

    async importWhatsAppZip(): Promise<void> {
      if (!pending) return;
      const { archive, add } = pending;
      const end = onAnswered;
      const mine = current;
      const isCancelled = () => current !== mine;
      const onProgress = (percent: number) => {
        if (!isCancelled()) state.set({ percent });
      };
      state.set({ counts: null, percent: 15 });
      try {
        const { selection } = state.get();
        const { attachments, tooLarge } = await whileBusy(() =>
          archive.importParts(selection, { onProgress, isCancelled }),
        );
        if (isCancelled()) return;
        if (attachments.length > 0) add(attachments);
        await drop();
        if (tooLarge.length > 0) await tell({ kind: "tooLarge", names: tooLarge });
      } catch (error) {
        console.error("The exported chat couldn't be taken over:", errorName(error));
        if (isCancelled()) return;
        await drop();
        await tell({ kind: "import", detail: errorMessage(error) });
      } finally {
        end();
      }
    },

    /** Calls the import off, or the question before it. */
    async cancel(): Promise<void> {
      const end = onAnswered;
      await drop();
      end();
    },
  };
}

export type ChatImport = ReturnType<typeof createChatImport>;
