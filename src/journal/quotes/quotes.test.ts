import { afterEach, expect, test, vi } from "vitest";
import { DEFAULT_QUOTES, quotesFor } from "./defaultQuotes";
import { pickQuote, quoteHash } from "./pickQuote";

afterEach(() => {
  vi.useRealTimers();
});

test.each(Object.entries(DEFAULT_QUOTES))("100 different quotes of one line each in %s", (_, quotes) => {
  expect(quotes).toHaveLength(100);
  expect(new Set(quotes).size).toBe(100);
  expect(quotes.filter((quote) => quote.length < 30 || quote.length > 68)).toEqual([]);
});

test("an entry keeps its quote, a page without one shows the day's", () => {
  expect(quoteHash("abc")).toBe(193_485_963);
  expect(quoteHash("00000000-0000-0000-0000-000000000000")).toBe(5_011_189_511);
  for (const lang of ["de", "it"] as const) {
    expect(pickQuote(quotesFor(lang, []), "abc")).toBe(DEFAULT_QUOTES[lang][63]);
    expect(pickQuote(quotesFor(lang, ["mine"]), "abc")).toBe("mine");
  }
  for (const time of ["2025-01-01T00:30Z", "2025-01-01T23:59Z"]) {
    vi.setSystemTime(time);
    expect(pickQuote(DEFAULT_QUOTES.de)).toBe(DEFAULT_QUOTES.de[89]);
  }
});
