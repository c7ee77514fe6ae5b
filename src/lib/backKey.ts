/** Tells Android's Back from the Escape key, as which it reaches the page. */
const CODE = "BrowserBack";

/** For the few that don't answer to both alike. */
export const isBackKey = ({ code }: { code: string }): boolean => code === CODE;

/** Presses Escape where the focus is. False when nobody used it: whoever does prevents its default. */
export function pressBackKey(): boolean {
  const press = new KeyboardEvent("keydown", {
    key: "Escape",
    code: CODE,
    bubbles: true,
    cancelable: true,
  });
  return !(document.activeElement ?? document.body).dispatchEvent(press);
}
