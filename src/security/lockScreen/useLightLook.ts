import { useEffect, useSyncExternalStore } from "react";
import { applyThemeColors } from "#/frame/theme/applyTheme";
import { THEME_KEY } from "#/frame/theme/context";
import { getThemeById, isThemeId } from "#/frame/theme/themes";

const onStoredChange = (listener: () => void) => {
  window.addEventListener("storage", listener);
  return () => window.removeEventListener("storage", listener);
};

/** Whether the screen is light. It follows a theme that another window chooses, at once. */
export function useLightLook(): boolean {
  const id = useSyncExternalStore(onStoredChange, () => localStorage.getItem(THEME_KEY));
  useEffect(() => {
    if (isThemeId(id) && document.documentElement.dataset.theme !== id) {
      applyThemeColors(getThemeById(id).colors, id);
    }
  }, [id]);
  return id === "light";
}
