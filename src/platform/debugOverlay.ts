const STYLE: Partial<CSSStyleDeclaration> = {
  position: "fixed",
  left: "8px",
  right: "8px",
  bottom: "calc(env(safe-area-inset-bottom) + 72px)",
  zIndex: "99999",
  maxHeight: "35vh",
  overflowY: "auto",
  padding: "10px 12px",
  background: "#7f1d1d",
  color: "#fff",
  border: "1px solid #ef4444",
  borderRadius: "12px",
  font: "11px/1.5 monospace",
  whiteSpace: "pre-wrap",
  wordBreak: "break-word",
};

/** Drawn as a plain sign, not as a coloured one. */
const WARNING = "⚠︎";

/** Shows errors on the screen of a device that has no console. Switched on by hand, in local storage. */
export function installDebugOverlay(): void {
  let box: HTMLElement | null = null;

  const show = (message: string) => {
    if (!box) {
      box = document.createElement("div");
      Object.assign(box.style, STYLE);
      box.addEventListener("click", () => {
        box?.remove();
        box = null;
      });
      document.body.append(box);
    }
    const line = document.createElement("div");
    line.textContent = message;
    box.append(line);
  };

  window.addEventListener("error", ({ message, filename, lineno }) =>
    show(`${WARNING} ${message}\n${filename.split("/").at(-1)}:${lineno}`),
  );
  window.addEventListener("unhandledrejection", ({ reason }) => {
    const error = reason instanceof Error ? reason : null;
    show(`${WARNING} Promise: ${error?.message ?? String(reason)}\n${error?.stack?.split("\n")[1] ?? ""}`);
  });
}
