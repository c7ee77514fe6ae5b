import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { totpCode } from "#/lib/crypto/totp";
import { createMemoryFiles } from "../../../tests/memoryFiles";
import { beginNewStart } from "../../../tests/newStart";

let data: ReturnType<typeof createMemoryFiles>;
let cache: ReturnType<typeof createMemoryFiles>;

/** The module as a start of the page loads it. */
async function startPage() {
  beginNewStart({ dataFiles: data.files, cacheFiles: cache.files });
  return (await import("./safe")).safe;
}

beforeEach(() => {
  data = createMemoryFiles();
  cache = createMemoryFiles();
});
afterEach(() => {
  localStorage.clear();
  vi.restoreAllMocks();
});

test("notes are kept encrypted and open with their password only", async () => {
  const safe = await startPage();
  const id = await safe.createNote("Täglich", "Geheim 🔒", "pw", "[]", "aes-256", "own");
  const restarted = await startPage();
  const note = (await restarted.getNote(id))!;
  expect(note).toMatchObject({ title: "Täglich", pinned: 0, attachments: "[]", hasNotePassword: true });
  expect(JSON.stringify(note)).not.toMatch(/Geheim|own"/);
  expect(await restarted.decryptNote({ ...note, ciphertext: note.content }, "pw")).toBe("Geheim 🔒");
  await expect(restarted.decryptNote(note, "other")).rejects.toThrow(
    "Decryption failed - incorrect password or corrupted data",
  );
  expect(await restarted.verifyNotePassword(id, "own", "pw")).toBe(true);
  expect(await restarted.verifyNotePassword(id, "pw", "pw")).toBe(false);
  expect(await restarted.verifyNotePassword(id, "own", "other")).toBe(false);

  await restarted.updateSafeNote(id, { pinned: 1 });
  const pinned = (await restarted.getNote(id))!;
  expect({ ...pinned, pinned: 0, updatedAt: note.updatedAt }).toEqual(note);

  await restarted.updateNote(id, "New", "text", "pw", "[]");
  const updated = (await restarted.getNote(id))!;
  expect(updated).toMatchObject({ title: "New", pinned: 1, hasNotePassword: false });
  expect(updated.notePasswordCiphertext).toBeUndefined();
  expect([await restarted.deleteNote(id), await restarted.deleteNote(id)]).toEqual([true, false]);
});

test("two windows keep each other's notes, and a damaged file is set aside", async () => {
  await data.files.write("store/safe.json", '{"notes":[{"id":"cut');
  const [first, second] = [await startPage(), await startPage()];
  await first.createNote("a", "", "pw");
  await second.createNote("b", "", "pw");
  await first.createNote("c", "", "pw");
  expect((await (await startPage()).getAllNotes()).map(({ title }) => title).sort()).toEqual(["a", "b", "c"]);
  const aside = (await data.files.list("store")).filter((name) => name.startsWith("safe.corrupt-"));
  expect(new TextDecoder().decode(await data.files.read(`store/${aside[0]}`))).toBe('{"notes":[{"id":"cut');
});

test("files that no note names go, but not those of a damaged list", async () => {
  await data.files.write(
    "store/safe.json",
    '{"notes":[{"attachments":"[{\\"encryptedFilePath\\":\\"safe-attachments/1-a.jpg.enc',
  );
  for (const name of ["1-a.jpg.enc", "2-b.enc", "3-c.enc"])
    await data.files.write(`safe-attachments/${name}`, "x");
  const safe = await startPage();
  await safe.createNote("a", "", "pw", JSON.stringify([{ encryptedFilePath: "safe-attachments/2-b.enc" }]));
  expect(await safe.cleanupOrphanedAttachments()).toEqual({ ok: true, removed: ["3-c.enc"] });
  expect(await data.files.list("safe-attachments")).toEqual(["1-a.jpg.enc", "2-b.enc"]);
});

test("records of the wrong kind take no other note away", async () => {
  const other = await startPage();
  const id = await other.createNote("Bank", "4711", "pw");
  const notes = [
    null,
    5,
    "x",
    { id: "b", attachments: null },
    { id: "a", title: 5, createdAt: null, attachments: [{ name: "b" }] },
  ];
  await data.files.write("store/safe.json", JSON.stringify({ notes: [...notes, await other.getNote(id)] }));
  const safe = await startPage();
  expect((await safe.getAllNotes()).map(({ title }) => title)).toEqual(["", "5", "Bank"]);
  await safe.updateSafeNote(id, { pinned: 1 });
  expect(await safe.decryptNote((await safe.getNote(id))!, "pw")).toBe("4711");
  expect((await safe.getNote("a"))!.attachments).toBe('[{"name":"b"}]');
  // Its text "null" would count as a list that nobody can read, and take no picture any more.
  expect((await safe.getNote("b"))!.attachments).toBeUndefined();
});

test("the password, the backup codes and the second factor each open, and can be taken away", async () => {
  const safe = await startPage();
  await Promise.all([
    safe.updateSafeSettings({ passwordEnabled: true, password: "pw" }),
    safe.updateSafeSettings({ autoCloseEnabled: true }),
  ]);
  expect(await safe.getSafeSettings()).toMatchObject({ passwordEnabled: true, autoCloseEnabled: true });
  expect([await safe.verifySafePassword("pw"), await safe.verifySafePassword("PW")]).toEqual([true, false]);

  await safe.saveBackupCodes(["1111111111", "2222222222"]);
  await safe.useBackupCode("2222222222");
  expect(await safe.verifyBackupCode("2222222222")).toBe(false);
  expect(await safe.verifyBackupCode("1111111111")).toBe(true);
  expect((await safe.getBackupCodes()).map(({ used }) => used)).toEqual([false, true]);

  expect(await safe.verify2FA("123456")).toBe(false);
  const { secret, qrCode } = await safe.setup2FA();
  expect(decodeURIComponent(qrCode)).toContain("<svg");
  const token = await totpCode(secret, Math.floor(Date.now() / 30_000));
  expect(await safe.check2FA(token)).toBe(false);
  expect([await safe.verify2FA(token), await safe.is2FAEnabled(), await safe.check2FA(token)]).toEqual([
    true,
    true,
    true,
  ]);

  await safe.updateSafeSettings({ passwordEnabled: false, passwordHash: null });
  expect(await safe.verifySafePassword("pw")).toBe(false);
  await safe.createNote("a", "", "pw");
  await safe.writeTempFile("open.txt", btoa("readable"));
  const attachment = await safe.writeAttachmentFile("encrypted", "voice.m4a");
  await safe.resetSafe();
  expect([await safe.getAllNotes(), await safe.getBackupCodes(), await safe.is2FAEnabled()]).toEqual([
    [],
    [],
    false,
  ]);
  expect(await cache.files.list("safe-temp")).toEqual([]);
  expect(await safe.getAttachmentFileSize(attachment)).toBe(0);
});

test("attachments stay inside the Safe's own folders", async () => {
  const safe = await startPage();
  const path = await safe.writeAttachmentFile("encrypted", "voice.m4a");
  expect(path).toMatch(/^safe-attachments\/\d+-[0-9a-f]{8}\.m4a\.enc$/);
  expect(await safe.writeAttachmentFile("", "a.b/../../x y")).toMatch(
    /^safe-attachments\/\d+-[0-9a-f]{8}\.enc$/,
  );
  expect([await safe.readAttachmentFile(path), await safe.getAttachmentFileSize(path)]).toEqual([
    "encrypted",
    9,
  ]);

  const temp = await safe.writeTempFile("my photo (1).jpg", btoa("bytes"));
  expect(temp).toBe("safe-temp/my_photo_1_.jpg");
  expect(atob(await safe.readFileAsBase64(temp))).toBe("bytes");
  expect(atob(await safe.readFileAsBase64(path))).toBe("encrypted");
  await expect(safe.writeTempFile("..", "")).rejects.toThrow();

  await data.files.write("store/entries.json", "[]");
  for (const outside of ["store/entries.json", "safe-attachments/../store/entries.json"]) {
    await expect(safe.readAttachmentFile(outside)).rejects.toThrow();
    await expect(safe.readFileAsBase64(outside)).rejects.toThrow();
    expect([await safe.deleteAttachmentFile(outside), await safe.getAttachmentFileSize(outside)]).toEqual([
      false,
      0,
    ]);
  }
  expect([await safe.deleteAttachmentFile(path), await safe.deleteAttachmentFile(path)]).toEqual([
    true,
    false,
  ]);
});

test("the phone's own questions speak the language of the settings", async () => {
  const reasons: string[] = [];
  const getPassword = async ({ reason }: { reason: string }) => {
    reasons.push(reason);
    return { ok: true };
  };
  vi.doMock("#/platform/biometrics", () => ({ biometricSecrets: { getPassword } }));
  const safe = await startPage();
  await safe.biometricGetPassword();
  localStorage.setItem("qb_settings", JSON.stringify({ language: "fr" }));
  await safe.noteBiometricGetPassword("a");
  vi.doUnmock("#/platform/biometrics");
  expect(reasons).toEqual(["Safe entsperren", "Déverrouiller la note"]);
});
