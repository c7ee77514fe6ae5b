import { DEFAULTS } from "#/lib/config";
import { writeStoredText } from "#/lib/storage";

const FONT_SIZE_KEY = "quillaby_fontSize";

const showFontSize = (size: number) =>
  document.documentElement.style.setProperty("--base-font-size", `${size}px`);

/** Takes over a font size from the settings; a record without one means the normal size. */
export function applyFontSize(size: number = DEFAULTS.FONT_SIZE): void {
  showFontSize(size);
  try {
    writeStoredText(FONT_SIZE_KEY, String(size));
  } catch (error) {
    console.error("Failed to apply font size", error);
  }
}

/** The size that this device showed last, for the time before the settings are read. */
export function restoreFontSize(): void {
  const stored = Number.parseInt(localStorage.getItem(FONT_SIZE_KEY) ?? "", 10);
  showFontSize(Number.isNaN(stored) ? DEFAULTS.FONT_SIZE : stored);
}
