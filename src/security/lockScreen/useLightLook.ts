import { useEffect, useSyncExternalStore } from "react";
import { applyThemeColors } from "#/frame/theme/applyTheme";
import { THEME_KEY } from "#/frame/theme/context";
import { getThemeById, isThemeId } from "#/frame/theme/themes";
import { readStoredText } from "#/lib/storage";

/** Other windows tell of their change; this one's own, by its day and night schedule, has to be looked for. */
const onStoredChange = (listener: () => void) => {
  const timer = setInterval(listener, 100);
  window.addEventListener("storage", listener);
  return () => {
    clearInterval(timer);
    window.removeEventListener("storage", listener);
  };
};

/** Whether the screen is light. It follows every change of the theme at once. */
export function useLightLook(): boolean {
  const id = useSyncExternalStore(onStoredChange, () => readStoredText(THEME_KEY));
  useEffect(() => {
    if (isThemeId(id) && document.documentElement.dataset.theme !== id) {
      applyThemeColors(getThemeById(id).colors, id);
    }
  }, [id]);
  return id === "light";
}
