import { afterEach, expect, test, vi } from "vitest";
import { DEFAULT_QUOTES } from "./defaultQuotes";
import { pickQuote, quoteHash } from "./pickQuote";

afterEach(() => {
  vi.useRealTimers();
});

test("100 different quotes of one line each", () => {
  expect(new Set(DEFAULT_QUOTES).size).toBe(100);
  expect(DEFAULT_QUOTES.filter((quote) => quote.length < 30 || quote.length > 68)).toEqual([]);
});

test("an entry keeps its quote, a page without one shows the day's", () => {
  expect(quoteHash("abc")).toBe(193_485_963);
  expect(quoteHash("00000000-0000-0000-0000-000000000000")).toBe(5_011_189_511);
  expect(pickQuote(DEFAULT_QUOTES, "abc")).toBe(DEFAULT_QUOTES[63]);
  expect(pickQuote(["mine"], "abc")).toBe("mine");
  for (const time of ["2025-01-01T00:30Z", "2025-01-01T23:59Z"]) {
    vi.setSystemTime(time);
    expect(pickQuote(DEFAULT_QUOTES)).toBe(DEFAULT_QUOTES[89]);
  }
});
