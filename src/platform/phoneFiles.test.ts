import { Filesystem } from "@capacitor/filesystem";
import { afterEach, expect, test, vi } from "vitest";
import { emptyPhone } from "../../tests/phoneFilesystem";
import { phoneFiles } from "./phoneFiles";

vi.mock("@capacitor/filesystem", () => import("../../tests/phoneFilesystem"));

afterEach(async () => {
  vi.restoreAllMocks();
  await emptyPhone();
});

test("a file outlives a phone that died while it was put in place, and was full afterwards", async () => {
  const path = "store/entries.json";
  await phoneFiles("data").write(path, "first");
  const { rename, writeFile } = Filesystem;
  vi.spyOn(Filesystem, "rename").mockImplementationOnce(rename).mockRejectedValueOnce(new Error("It died"));
  await expect(phoneFiles("data").write(path, "second")).rejects.toThrow("It died");
  expect(await phoneFiles("data").readText(path)).toBe("second");

  vi.spyOn(Filesystem, "writeFile").mockImplementationOnce(async (file) => {
    await writeFile({ ...file, data: "th" });
    throw new Error("It is full");
  });
  await expect(phoneFiles("data").write(path, "third")).rejects.toThrow("It is full");
  expect(await phoneFiles("data").readText(path)).toBe("second");
});
