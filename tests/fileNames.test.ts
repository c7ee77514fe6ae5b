import { readdirSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";

test("no file is taken for another one on Windows and on Macs, where upper and lower case are the same", () => {
  const imported = readdirSync(join(import.meta.dirname, "../src"), { recursive: true, encoding: "utf8" })
    .filter((path) => /(?<!\.test)\.tsx?$/.test(path))
    .map((path) => path.replace(/\.tsx?$/, "").toLowerCase());
  expect(imported.filter((path, at) => imported.indexOf(path) !== at)).toEqual([]);
});
