import { expect, test } from "vitest";
import { extractContentImageSources } from "./contentImages";
import { entryRoute, parseEntryContent } from "./entryContent";

test.each([
  ["", "free"],
  ["<p>Hello</p>", "free"],
  ["null", "free"],
  ["42", "free"],
  ["[1]", "free"],
  ['{"__mode":"normal"}', "free"],
  ['{"__mode":"quillaby"', "free"],
  ['{"__mode":"quillaby"}', "quillaby"],
  ['{"__mode":"quillaby","data":{"gratitude":"no list","highlight":7}}', "quillaby"],
  ['{"__mode":"weekly"}', "weekly"],
  ['{"__mode":"monthly"}', "monthly"],
])("%s is of the form %s", (content, form) => {
  const parsed = parseEntryContent(content);
  expect(parsed.form).toBe(form);
  if (parsed.form === "free") expect(parsed.html).toBe(content);
  if (parsed.form === "quillaby") expect(parsed.data).toMatchObject({ gratitude: [], highlight: "" });
});

test("entries open in their own form", () => {
  expect(entryRoute({ id: "a/b", content: "x" })).toBe("/journal/a%2Fb");
  expect(entryRoute({ id: "1", content: '{"__mode":"weekly"}' })).toBe("/reflection/weekly?id=1");
});

test("pictures of a text, in order", () => {
  const text = `<p>x</p><IMG alt="a" SRC='one.png'><img src="data:image/png;base64,AA=="><img src=three.png>`;
  expect(extractContentImageSources(text)).toEqual(["one.png", "data:image/png;base64,AA=="]);
  expect(extractContentImageSources(JSON.stringify({ text }))).toHaveLength(2);
  expect(extractContentImageSources(null)).toEqual([]);
});
