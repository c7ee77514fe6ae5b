import { beforeAll, expect, test } from "vitest";
import { chooseFile, chooseFiles, isChoosingFile, watchFileChoosers } from "./chooseFile";

beforeAll(() => watchFileChoosers(() => undefined));

const openInput = () => {
  const input = document.querySelector<HTMLInputElement>("input[type=file]");
  if (!input) throw new Error("No chooser is open");
  return input;
};

function choose(...names: string[]) {
  const input = openInput();
  const choice = new DataTransfer();
  for (const name of names) choice.items.add(new File(["x"], name));
  input.files = choice.files;
  input.dispatchEvent(new Event("change"));
}

test("a choice, a cancelled one and a chooser that another one replaces each end", async () => {
  const photos = chooseFiles({ accept: "image/*", multiple: true });
  expect(openInput().accept).toBe("image/*");
  expect(isChoosingFile()).toBe(true);
  choose("snow.jpg", "lamp.jpg");
  expect((await photos).map(({ name }) => name)).toEqual(["snow.jpg", "lamp.jpg"]);
  expect(isChoosingFile()).toBe(false);

  const cancelled = chooseFile();
  openInput().dispatchEvent(new Event("cancel"));
  expect(await cancelled).toBeUndefined();

  const forgotten = chooseFile();
  const backup = chooseFile({ accept: ".quillaby" });
  expect(await forgotten).toBeUndefined();
  expect(isChoosingFile()).toBe(true);
  choose("evening.quillaby");
  expect((await backup)?.name).toBe("evening.quillaby");
  expect(document.querySelector("input[type=file]")).toBeNull();
});

test("a page's own field counts too, until somebody presses something else", () => {
  const field = Object.assign(document.createElement("input"), { type: "file" });
  document.body.append(field);
  field.click();
  expect(isChoosingFile()).toBe(true);
  document.body.click();
  expect(isChoosingFile()).toBe(false);
  field.remove();
});

test("without an answer the permission to be away ends soon after the return, and a late choice still counts", async () => {
  const late = chooseFile();
  document.dispatchEvent(new Event("visibilitychange"));
  await expect.poll(isChoosingFile).toBe(false);
  choose("late.jpg");
  expect((await late)?.name).toBe("late.jpg");
});
