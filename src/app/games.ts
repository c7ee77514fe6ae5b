import { BOREDOM_MODAL } from "#/lib/config";
import { COVER_GAMES, type CoverGame, coverGameField } from "#/settings/coverGames";
import { settingOf } from "#/settings/defaults";
import type { SettingsRecord } from "#/settings/record";
import type { GameId, JournalStore } from "./journalState";

/** How the phone's lifecycle hides the journal behind a game. */
export interface GameController {
  isAnyGameOpen: () => boolean;
  openGame: (game: CoverGame) => void;
}

const coverGames = Object.keys(COVER_GAMES) as CoverGame[];

/** The game that the settings put over a journal whose window was left. */
export const chosenCoverGame = (settings?: SettingsRecord): CoverGame | undefined =>
  coverGames.find((game) => settingOf(settings, coverGameField(game)));

export function openGame(journal: JournalStore, game: GameId): void {
  const { openGames } = journal.get();
  if (!openGames.includes(game)) journal.set({ openGames: [...openGames, game] });
}

export function closeGame(journal: JournalStore, game: GameId): void {
  journal.set({ openGames: journal.get().openGames.filter((open) => open !== game) });
}

export const createGameController = (journal: JournalStore): GameController => ({
  isAnyGameOpen: () => coverGames.some((game) => journal.get().openGames.includes(game)),
  openGame: (game) => openGame(journal, game),
});

const SIGNS_OF_LIFE = ["mousemove", "mousedown", "keydown", "scroll", "touchstart"];

/** Offers the game picker once nobody has stirred for a while; answers how to stop waiting. */
export function offerGamesWhenIdle(journal: JournalStore): () => void {
  const offer = () => {
    if (journal.get().openGames.length === 0) journal.set({ showBoredomModal: true });
  };
  let timer = setTimeout(offer, BOREDOM_MODAL.INACTIVITY_TIMEOUT_MS);
  const wait = () => {
    clearTimeout(timer);
    timer = setTimeout(offer, BOREDOM_MODAL.INACTIVITY_TIMEOUT_MS);
  };
  for (const sign of SIGNS_OF_LIFE) window.addEventListener(sign, wait, { passive: true });
  return () => {
    clearTimeout(timer);
    for (const sign of SIGNS_OF_LIFE) window.removeEventListener(sign, wait);
  };
}
