import { api } from "#/bridge/api";
import { mobileEventBus } from "#/bridge/eventBus";
import { isPhone } from "#/lib/isPhone";
import { watchAppState } from "#/platform/appState";
import { isChoosingFile, watchFileChoosers } from "#/platform/chooseFile";
import { settingOf } from "#/settings/defaults";
import type { SettingsRecord } from "#/settings/record";
import { coverPage } from "./cover";
import { chosenCoverGame, type GameController } from "../games";

/** How long somebody may look for a photo before the journal closes all the same. */
const CHOOSING_MS = 60_000;

let controller: GameController | null = null;

/** The application component says how games are opened. */
export function registerGameController(next: GameController): void {
  controller = next;
}

async function readSettings(): Promise<SettingsRecord | undefined> {
  try {
    return await api().settings.get();
  } catch (error) {
    console.error("[appLifecycleMobile] settings.get failed", error);
    return undefined;
  }
}

let installed = false;

/**
 * On a phone nobody tells the pages to lock: this watches the app being left and entered again. It decides
 * by the settings that the open journal holds, because a phone may freeze the page before a read answers.
 */
export function installAppLifecycle(heldSettings: () => SettingsRecord | undefined): void {
  if (installed || !isPhone()) return;
  installed = true;
  watchFileChoosers();
  let isInForeground = true;
  /** Set while the page is only covered, because the device shows its file chooser. */
  let choosing: { until: number; timer: ReturnType<typeof setTimeout>; uncover: () => void } | null = null;

  const endChoosing = (isTooLate: boolean) => {
    if (!choosing) return;
    const { timer, uncover } = choosing;
    choosing = null;
    clearTimeout(timer);
    if (isTooLate) mobileEventBus.emit("app:locked");
    uncover();
  };

  const onLeave = async () => {
    if (!isInForeground) return;
    isInForeground = false;
    const settings = heldSettings() ?? (await readSettings());
    if (!settingOf(settings, "logoutOnBlur")) return;
    if (isChoosingFile() && !isInForeground) {
      const timer = setTimeout(() => endChoosing(true), CHOOSING_MS);
      choosing = { until: Date.now() + CHOOSING_MS, timer, uncover: coverPage() };
    } else mobileEventBus.emit("app:locked");
  };

  const onReturn = async () => {
    if (isInForeground) return;
    isInForeground = true;
    // A phone that froze the page has stopped its timers too.
    endChoosing(Date.now() >= (choosing?.until ?? Infinity));
    if (!controller || controller.isAnyGameOpen()) return;
    const game = chosenCoverGame(await readSettings());
    if (game) controller.openGame(game);
  };

  watchAppState({ onLeave: () => void onLeave(), onReturn: () => void onReturn() });
}
