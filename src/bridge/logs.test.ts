import { afterAll, afterEach, beforeEach, expect, test, vi } from "vitest";
import { feedback } from "./feedback";
import { capturedLines, clearCapturedLines, installLogCapture } from "./logCapture";
import { logs } from "./logs";

const printed = vi.spyOn(console, "error").mockReturnValue();
installLogCapture();
installLogCapture();

beforeEach(clearCapturedLines);
afterEach(() => vi.unstubAllGlobals());
afterAll(() => vi.restoreAllMocks());

const lastLine = () => capturedLines().at(-1) ?? "";

test("the last 800 lines are kept, each printed once", () => {
  printed.mockClear();
  for (let i = 1; i <= 801; i++) console.error("line", i);
  expect(capturedLines()).toHaveLength(800);
  expect(capturedLines()[0]).toMatch(/^\[\d{4}-.*Z\] \[ERROR\] line 2$/);
  expect(printed).toHaveBeenCalledTimes(801);
  console.error("x".repeat(5000));
  expect(lastLine()).toHaveLength(2000);
});

test("whatever is logged becomes readable text", () => {
  const ring: Record<string, unknown> = {};
  ring.self = ring;
  console.error("a", { b: 1 }, [2], undefined, 3n, ring);
  expect(lastLine()).toMatch(/ a \{"b":1\} \[2\] undefined 3 \[object Object\]$/);
  console.error(new TypeError("no such photo"), { cause: new Error("inner") });
  expect(lastLine()).toMatch(/ TypeError: no such photo \{"cause":"Error: inner"\}$/);

  try {
    JSON.parse("Soup and snow");
  } catch (error) {
    console.error("Entries can't be read:", error);
  }
  expect(lastLine()).toMatch(/ Entries can't be read: SyntaxError: Not valid JSON$/);

  dispatchEvent(Object.assign(new Event("error"), { message: "Oops", filename: "a.js", lineno: 7 }));
  expect(lastLine()).toMatch(/\[UNCAUGHT\] Oops @ a.js:7$/);
  dispatchEvent(Object.assign(new Event("unhandledrejection"), { reason: new Error("lost") }));
  expect(lastLine()).toMatch(/\[REJECTION\] Error: lost$/);
});

test("a report carries the lines, and the feedback a note about its picture", async () => {
  vi.stubGlobal("screen", { width: 390, height: 844 });
  const sent: Record<string, unknown>[] = [];
  const answers = [
    Response.json({ report_id: "R1" }),
    new Response(null, { status: 204 }),
    new Response("", { status: 400 }),
  ];
  vi.spyOn(globalThis, "fetch").mockImplementation(async (_, options) => {
    sent.push(JSON.parse(options?.body as string) as Record<string, unknown>);
    return answers.shift() ?? Response.error();
  });
  expect(await logs.submit({ userMessage: "It broke" })).toEqual({ success: true, reportId: "R1" });
  expect(sent[0]).toMatchObject({
    logs: "=== MOBILE WEBVIEW LOGS ===\n(no logs captured)",
    user_message: "It broke",
  });

  const hook = "https://hooks.example.org/1";
  expect(await feedback.send(hook, { title: "Hi" }, "iVBO")).toEqual({ ok: true });
  expect(sent[1]).toEqual({
    embeds: [{ title: "Hi", footer: { text: "Quillaby Feedback • Screenshot am Handy nicht angehängt" } }],
  });
  expect(await feedback.send(hook, {})).toEqual({ ok: false, error: "Discord error: 400" });
  expect(await feedback.send("", {})).toEqual({ ok: false, error: "Feedback system disabled" });
});
