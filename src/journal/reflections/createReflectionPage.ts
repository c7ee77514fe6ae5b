import { currentPeriodInfo, type PeriodInfo } from "#/lib/dates";
import type { EntriesList } from "../entries/entriesList";
import type { JournalEntry } from "../entry";
import { findByPeriod, findPrevious } from "./findReflections";
import { periodsOf, type ReflectionAddress } from "./reflectionAddress";
import { blankReflection, readReflection, type ReflectionContent } from "./reflectionContent";
import {
  createSheet,
  isSameReflection,
  type ReflectionSaves,
  type ReflectionSheet,
  sheetOfReflection,
} from "./reflectionKind";

const CLICK_REST_MS = 200;
const SUCCESS_MS = 1000;

export interface ReflectionPageWorld {
  entries: EntriesList;
  saves: ReflectionSaves;
  /** Tells the user that something couldn't be stored. */
  reportFailure: () => void;
  language: () => string;
  /** Puts the entry's identifier into the address, or takes it out. False when the user has gone elsewhere. */
  replaceId: (id: string | undefined) => boolean;
  /** The browser's address still leads to this page: it closes because the journal does. */
  isStillAsked: () => boolean;
  /** The reflection on which somebody wrote when the journal was locked. Outlives the page. */
  interrupted: { id?: string };
  go: (path: string) => void;
  back: () => void;
  /** The monthly check's question about unsaved input. */
  confirmSave: () => Promise<"save" | "discard" | "stay">;
}

export interface ReflectionPageState {
  /** Changes with the reflection on the page. Give it as `key` to the form. */
  turn: number;
  loadState: "loading" | "failed" | "ready";
  content: ReflectionContent;
  /** What it is compared with. */
  previous?: ReflectionContent;
  isExisting: boolean;
  isLocked: boolean;
  /** The phone's short mark after a save that worked. */
  saveState: "idle" | "success";
  /** The weekly reflection's question about unsaved input is open. */
  isAskingToLeave: boolean;
}

/** One reflection on the page, from one turn to the next. */
interface Opening extends Pick<ReflectionPageState, "turn" | "isLocked" | "saveState" | "isAskingToLeave"> {
  sheet?: ReflectionSheet;
  /** Where a click led that waits for an answer; nothing for a step back. */
  leavingTo?: string;
  isClicked: boolean;
}

/** Changes when a page without a period in its address belongs to another one. */
const dayStamp = () => JSON.stringify(currentPeriodInfo());

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** The state behind the reflection page: which reflection is on it, and what becomes of what is written. */
export function createReflectionPage(world: ReflectionPageWorld) {
  const { entries, saves } = world;
  const listeners = new Set<() => void>();
  let address: ReflectionAddress | undefined;
  /** The page itself changes its address: no turn. */
  let isMoving = false;
  let today = dayStamp();
  let turns = 0;
  let opening = createOpening();
  let snapshot: ReflectionPageState | undefined;
  let stopListening: (() => void) | undefined;
  /** What was open for writing when all was saved because the journal may close. */
  let kept: Opening | undefined;
  /** Grows with all that is written. */
  let edits = 0;
  /** Looked up once for each list and period, not for each letter. */
  let compared: { with: string; listed: readonly JournalEntry[]; previous?: ReflectionContent } | undefined;

  function createOpening(sheet?: ReflectionSheet, isLocked = false): Opening {
    return { turn: ++turns, sheet, isLocked, saveState: "idle", isAskingToLeave: false, isClicked: false };
  }

  function emit(): void {
    snapshot = undefined;
    for (const listener of listeners) listener();
  }

  function set(changed: Opening, patch: Partial<Opening>): void {
    Object.assign(changed, patch);
    if (changed === opening) emit();
  }

  function previousOf(content: ReflectionContent): ReflectionContent | undefined {
    const { entries: listed } = entries.getState();
    const period = content.__mode === "monthly" ? content.month : content.weekStart;
    if (compared?.with !== period || compared.listed !== listed) {
      compared = { with: period, listed, previous: findPrevious(listed, content) };
    }
    return compared.previous;
  }

  function takeSnapshot(): ReflectionPageState {
    const { turn, sheet, isLocked, saveState, isAskingToLeave } = opening;
    const { entries: listed, loading, error } = entries.getState();
    const content = sheet?.fields ?? blankReflection("monthly", currentPeriodInfo());
    return {
      turn,
      loadState: sheet && !sheet.isDropped ? "ready" : error && !loading ? "failed" : "loading",
      content,
      previous: sheet && previousOf(content),
      isExisting: Boolean(sheet?.isStored) && listed.some(({ id }) => id === sheet?.id),
      isLocked,
      saveState,
      isAskingToLeave,
    };
  }

  /** The entry that the address names: by its identifier, else by its period. */
  function findEntry(at: ReflectionAddress, period: PeriodInfo): JournalEntry | undefined {
    const { entries: listed } = entries.getState();
    if (at.id === undefined) return findByPeriod(listed, at.kind, period);
    const named = listed.find(({ id }) => id === at.id);
    return named && readReflection(named.content, period) && named;
  }

  /** The first load has ended, and the journal is still open. */
  function isListThere(): boolean {
    const { entries: listed, loading, error } = entries.getState();
    return listed.length > 0 || !(loading || error);
  }

  /** Puts the reflection of the address onto the page as soon as the list is there. */
  function fill(): void {
    if (!address || !isListThere()) return emit();
    const period = periodsOf(address);
    const blank = blankReflection(address.kind, period);
    const entry = findEntry(address, period);
    const id = entry?.id ?? address.id;
    const waiting = saves.findWaiting(
      (sheet) =>
        !sheet.isDropped &&
        (id === undefined ? !sheet.isStored && isSamePeriod(sheet.fields, blank) : sheet.id === id),
    );
    if (!waiting && saves.isPickingUp()) return emit();
    const content = entry && readReflection(entry.content, period);
    const sheet =
      waiting ??
      (entry && content
        ? sheetOfReflection(entry, content, world.language())
        : createSheet({ fields: blank, lang: world.language() }));
    const isToWrite = address.edit || (entry && entry.id === world.interrupted.id);
    world.interrupted.id = undefined;
    opening = createOpening(saves.open(sheet), !waiting && Boolean(entry) && !isToWrite);
    emit();
  }

  /** The list, the day or the address may have changed under the page. What is written stays on it. */
  function follow(): void {
    const { sheet } = opening;
    if (!address || !sheet) return fill();
    if (!isListThere() || sheet.isSaving || saves.hasUnsavedWork(sheet)) return emit();
    if (sheet.isDropped) return followDeletion(sheet);
    const period = periodsOf(address);
    const entry = findEntry(address, period);
    const content = entry ? readReflection(entry.content, period) : blankReflection(address.kind, period);
    if (entry ? sheet.id !== entry.id : sheet.isStored || !isSamePeriod(sheet.fields, content!)) {
      saves.leave(sheet);
      return fill();
    }
    if (entry && content && !isSameReflection(content, sheet.saved)) {
      Object.assign(sheet, { fields: content, saved: content });
    }
    if (entry) sheet.savedStamp = entry.updatedAt;
    emit();
  }

  /** Another one of the same period takes its place, else an empty form. */
  function followDeletion({ id }: ReflectionSheet): void {
    if (entries.getState().entries.some((entry) => entry.id === id)) return emit();
    opening = createOpening();
    move(undefined);
    fill();
  }

  function move(id: string | undefined): void {
    if (!address) return;
    address = { ...address, id };
    isMoving = true;
    if (!world.replaceId(id)) isMoving = false;
  }

  function onSheetChange(sheet: ReflectionSheet): void {
    if (sheet !== opening.sheet) return;
    if (sheet.isStored && !sheet.isDropped && address?.id !== sheet.id) move(sheet.id);
    follow();
  }

  function change(patch: Partial<ReflectionContent>): void {
    const { sheet, isLocked } = opening;
    if (!sheet || isLocked) return;
    edits++;
    saves.change(sheet, patch);
  }

  async function save(): Promise<boolean> {
    const asked = opening;
    const { sheet } = asked;
    if (!sheet) return false;
    const editsBefore = edits;
    sheet.lang = world.language();
    const isSaved = await saves.save(sheet, { even: true });
    // Whoever wrote on keeps an open form.
    if (isSaved && edits === editsBefore) set(asked, { isLocked: !address?.edit });
    return isSaved;
  }

  /** Nothing of the form may be saved on the way out. */
  function discard(): void {
    if (opening.sheet) saves.discard(opening.sheet);
    opening = createOpening();
    fill();
  }

  const goOn = (path: string | undefined) => (path === undefined ? world.back() : world.go(path));

  return {
    getState: () => (snapshot ??= takeSnapshot()),
    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },

    /** The address has changed, or the page has just been opened. */
    turnTo(next: ReflectionAddress): void {
      if (next.step === address?.step) return;
      if (!stopListening) {
        const stops = [entries.subscribe(follow), saves.subscribe(onSheetChange, follow)];
        stopListening = () => stops.forEach((stop) => stop());
        void saves.pickUp();
      }
      const isMine = isMoving && next.id === address?.id;
      isMoving = false;
      const { sheet } = opening;
      address = next;
      if (isMine) return;
      if (sheet && sheet.isStored && sheet.id === next.id) {
        if (next.edit || !saves.hasUnsavedWork(sheet)) set(opening, { isLocked: !next.edit });
        return;
      }
      if (sheet) saves.leave(sheet);
      // Whoever is led to what they are writing writes on.
      if (kept === opening) world.interrupted.id = sheet?.id;
      opening = createOpening();
      fill();
    },

    /** The page closes. It may open again. */
    close(): void {
      world.interrupted.id = kept === opening && world.isStillAsked() ? opening.sheet?.id : undefined;
      kept = undefined;
      stopListening?.();
      stopListening = undefined;
      if (opening.sheet) saves.leave(opening.sheet);
      opening = createOpening();
      address = undefined;
      snapshot = undefined;
    },

    /** A page that stays open over midnight belongs to the new day. */
    followClock(): void {
      const now = dayStamp();
      if (now === today) return;
      today = now;
      follow();
    },

    change,
    /** The monthly check's score of one area. */
    rate(area: string, score: number): void {
      const content = opening.sheet?.fields;
      if (content?.__mode === "monthly") change({ ratings: { ...content.ratings, [area]: score } });
    },

    unlock: () => set(opening, { isLocked: false }),
    save,

    /** The phone's button: one save for however many presses, then a mark for a second. */
    async handleSaveClick(): Promise<void> {
      const clicked = opening;
      if (clicked.isClicked) return;
      clicked.isClicked = true;
      await wait(CLICK_REST_MS);
      if (clicked === opening && (await save())) {
        set(clicked, { saveState: "success" });
        await wait(SUCCESS_MS);
      }
      set(clicked, { saveState: "idle", isClicked: false });
    },

    hasUnsavedInput: () => Boolean(opening.sheet && saves.hasUnsavedWork(opening.sheet)),

    /** The form's Back, or a click that leads elsewhere: asks when something would be lost. */
    async leave(path?: string): Promise<void> {
      const asked = opening;
      const { sheet } = asked;
      if (!sheet || !saves.hasUnsavedWork(sheet)) return goOn(path);
      if (sheet.fields.__mode === "weekly") {
        return set(asked, { isAskingToLeave: true, leavingTo: path });
      }
      const answer = await world.confirmSave();
      if (asked !== opening) return;
      if (answer === "save") await save();
      if (answer !== "discard") return;
      discard();
      world.back();
    },

    /** The three answers of the weekly reflection. */
    cancelLeaving: () => set(opening, { isAskingToLeave: false, leavingTo: undefined }),
    discardAndLeave(): void {
      const { leavingTo } = opening;
      discard();
      goOn(leavingTo);
    },
    async saveAndLeave(): Promise<void> {
      const asked = opening;
      const { leavingTo } = asked;
      set(asked, { isAskingToLeave: false, leavingTo: undefined });
      if ((await save()) && asked === opening) goOn(leavingTo);
    },

    async deleteReflection(): Promise<void> {
      const { sheet } = opening;
      if (sheet?.isStored) await entries.deleteEntry(sheet.id).catch(world.reportFailure);
    },

    /** Reads the list again after it couldn't be loaded. */
    reload: () => void entries.loadEntries(),

    /** Before a lock or a step elsewhere. */
    async keepAll(): Promise<void> {
      kept = opening.isLocked ? undefined : opening;
      if (opening.sheet) await saves.save(opening.sheet);
    },
  };
}

export type ReflectionPageStore = ReturnType<typeof createReflectionPage>;

function isSamePeriod(a: ReflectionContent, b: ReflectionContent): boolean {
  if (a.__mode === "monthly") return b.__mode === "monthly" && a.month === b.month;
  return b.__mode === "weekly" && a.weekStart === b.weekStart;
}
