import { expect, test, vi } from "vitest";
import { MAX_AVATAR_BYTES, validateAvatarFile } from "./avatarFile";
import { sanitizeImageUrl } from "./sanitizeImageUrl";

test.each([
  ["image/png", MAX_AVATAR_BYTES, undefined],
  ["image/jpeg", MAX_AVATAR_BYTES + 1, "size"],
  ["image/gif", 5 * MAX_AVATAR_BYTES, "type"],
  ["image/svg+xml", 10, "type"],
])("an avatar of the kind %s with %i bytes", (type, size, problem) => {
  expect(validateAvatarFile({ type, size })).toBe(problem);
});

test("only addresses of the web are taken for pictures", () => {
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  const address = "HTTPS://example.org/a.png?b=1";
  expect(sanitizeImageUrl(` ${address}\n`)).toBe(address);
  const refused = [
    undefined,
    "",
    "media/1.jpg",
    "//example.org/a.png",
    "file:///a.png",
    "ftp://a/b.png",
    "https://a b",
  ];
  expect(refused.map(sanitizeImageUrl)).toEqual(refused.map(() => ""));
  expect(warn).not.toHaveBeenCalled();
  expect(["JavaScript:alert(1)", " DATA:text/html,x"].map(sanitizeImageUrl)).toEqual(["", ""]);
  expect(warn).toHaveBeenCalledTimes(2);
});
