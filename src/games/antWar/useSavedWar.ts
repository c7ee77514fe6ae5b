/*
 * Gives the game a save and a load action for the running war, and turns each outcome into a
 * notice. Both catch what savedGame throws, so a failure ends in a message instead of reaching the
 * caller.
 */
import { useNotifications } from "#/account/notifications/context";
import { useLanguage } from "#/i18n/context";
import { fill, pick } from "#/lib/text";
import { useMessageQueue } from "#/lib/useMessageQueue";
import type { AntWarSession } from "./game";
import { loadAntWarGame, saveAntWarGame } from "./savedGame";
import { ANT_WAR_TEXTS } from "./texts";

const SHOWN_MS = 3000;

/** Saves and loads. What came of it is told in the list of notices, and for a moment in the game, which hides it. */
export function useSavedWar({ war, order }: AntWarSession) {
  const texts = pick(useLanguage().lang, ANT_WAR_TEXTS);
  const { addNotification } = useNotifications();
  const { current: notice, show } = useMessageQueue<{ title: string; message: string }>(SHOWN_MS);

  const tell = (text: typeof texts.saved, values: Parameters<typeof fill>[1] = {}) => {
    const told = { title: text.title, message: fill(text.message, values) };
    addNotification({ type: "info", ...told });
    show(told);
  };
  const save = () => {
    try {
      saveAntWarGame(war);
      tell(texts.saved, { day: war.dayCount, ants: war.stats.black.population });
    } catch {
      // Already logged.
      tell(texts.notSaved);
    }
  };
  const load = () => {
    try {
      // Answers what loadAntWarGame returned; undefined means that nothing was stored, which is no
      // error.
      const saved = order(loadAntWarGame);
      if (!saved) return tell(texts.noSave);
      // A save may lack its date and still load.
      const date = saved.savedAt ? new Date(saved.savedAt).toLocaleDateString() : "?";
      // The day is read from the war after loading, so it is right even where the save had none.
      tell(texts.loaded, { day: war.dayCount, date });
    } catch (error) {
      // Unlike a failed save, this has to be logged here.
      console.error("A saved ant war couldn't be loaded:", error);
      tell(texts.notLoaded);
    }
  };
  return { notice, save, load };
}
