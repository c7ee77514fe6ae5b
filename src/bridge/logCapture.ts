const MAX_LINES = 800;
const MAX_LINE_LENGTH = 2000;

/** The last lines of the console, for problem reports. It lives as long as the page. */
let logBuffer: string[] = [];

export const capturedLines = (): readonly string[] => logBuffer;

export function clearCapturedLines(): void {
  logBuffer = [];
}

/** An error about broken JSON quotes it, and that may be the journal: the log can be sent away. */
const withoutQuotes = (text: string): string =>
  text
    .replace(/Unexpected token [^]*? is not valid JSON/g, "Not valid JSON")
    .replace(/JSON Parse error: .*/g, "JSON Parse error");

function keep(level: string, text: string, maxLength = Infinity): void {
  logBuffer.push(`[${new Date().toISOString()}] [${level}] ${withoutQuotes(text)}`.slice(0, maxLength));
  if (logBuffer.length > MAX_LINES) logBuffer.splice(0, logBuffer.length - MAX_LINES);
}

/** An error's own fields don't show up in JSON. */
const inErrors = (_: string, value: unknown): unknown => (value instanceof Error ? String(value) : value);

function textOf(value: unknown): string {
  if (typeof value === "string") return value;
  if (value instanceof Error) return String(value);
  try {
    return JSON.stringify(value, inErrors) ?? String(value);
  } catch {
    return String(value);
  }
}

let installed = false;

export function installLogCapture(): void {
  if (installed) return;
  installed = true;
  for (const level of ["log", "info", "warn", "error"] as const) {
    const print = console[level];
    console[level] = (...args: unknown[]) => {
      try {
        keep(level.toUpperCase(), args.map(textOf).join(" "), MAX_LINE_LENGTH);
      } catch {
        // Whoever logs must not fail for it.
      }
      print.apply(console, args);
    };
  }
  window.addEventListener("error", ({ message, filename, lineno }) =>
    keep("UNCAUGHT", `${message} @ ${filename}:${lineno}`),
  );
  window.addEventListener("unhandledrejection", ({ reason }) => keep("REJECTION", String(reason)));
}
