import { afterAll, expect, test, vi } from "vitest";
import { createGoogleDrive } from "../../tests/fakes/googleDrive";
import { createICloudDrive } from "../../tests/fakes/icloudDrive";
import { standInFor } from "../../tests/fakes/outside";
import { user } from "../../tests/fakes/signInWindow";
import { createSpotify } from "../../tests/fakes/spotify";
import { startLocalBackend } from "../../tests/localBackend";
import { startPhone } from "../../tests/phone";

vi.stubEnv("QUILLABY_GOOGLE_CLIENT_ID", "client-1");
vi.stubEnv("QUILLABY_SPOTIFY_CLIENT_ID", "client-1");
vi.stubGlobal("screen", { width: 390, height: 844 });
const backend = await startLocalBackend();
afterAll(() => backend.stop());

/** Refuses with all that it was asked, as careless services do. */
const echo = {
  answer: (url: URL, options: RequestInit = {}) =>
    url.hostname === "hooks.example.org"
      ? new Response(`${url.href} ${options.body as string}`, { status: 400 })
      : undefined,
};

test("a tour through all clients leaves no secret in the log", async () => {
  const print = (["log", "info", "warn", "error"] as const).map((level) =>
    vi.spyOn(console, level).mockReturnValue(),
  );
  const drive = createGoogleDrive("client-1");
  const music = createSpotify("client-1");
  const services = [drive, music];
  const outside = standInFor(drive, music, echo);
  user.does = (page, { onAddress }) => {
    const service = page.includes("spotify") ? music : drive;
    onAddress(service.account.approve(page));
  };
  const phone = await startPhone(createICloudDrive());
  const { installLogCapture, capturedLines } = await import("./logCapture");
  installLogCapture();

  const secrets = ["journal password 1", "account password 2", "account password 3", "webhook-token-4"];
  const [journal = "", first = "", second = "", hook = ""] = secrets;
  const ada = { username: "ada", email: "ada@example.org" };

  const visitAll = async (onceConnected = () => undefined as void) => {
    await phone.userAccount.register({ ...ada, password: first });
    await phone.userAccount.login({ ...ada, password: second });
    await phone.userAccount.login({ ...ada, password: first });
    await phone.userAccount.changePassword({ currentPassword: second, newPassword: first });
    await phone.userAccount.resetPassword({ email: ada.email, code: "915378", newPassword: second });
    await phone.userAccount.linkKestrune("kestrune-code-5");
    await phone.userAccount.syncProfile({ userName: "Ada" });
    await phone.avatar.redeemCode("avatar-code-6");
    await phone.avatar.grantItems([{ item_type: "outfit", item_id: "owl", reason: "shop_purchase" }]);
    const entry = { username: "Ada", country: "DE", xp: 1, achievement_points: 1 };
    await phone.leaderboard.register(entry);
    const authToken = (await phone.userAccount.getLocalSession())?.token ?? "";
    await phone.leaderboard.sync({ ...entry, authToken });
    await phone.leaderboard.getRanks();
    await phone.feedback.send(`https://hooks.example.org/${hook}`, { title: "Hello" });
    await phone.spotify.connect();
    await phone.gdrive.connect();
    onceConnected();
    await phone.spotify.search("snow");
    const { folderId = "" } = await phone.gdrive.findOrCreateFolder();
    const { fileId = "" } = await phone.gdrive.uploadBackup(folderId, "a.quillaby", journal);
    await phone.gdrive.downloadBackup(fileId, first);
    await phone.icloud.uploadBackup("a.quillaby", journal);
    await phone.icloud.downloadBackup("a.quillaby", first);
    await phone.logs.submit({ userMessage: "It broke" });
  };
  const collectSecrets = () => {
    for (const { account } of services) secrets.push(...account.issued);
    for (const [, options] of outside.mock.calls) {
      const sent = `${new Headers(options?.headers).get("Authorization")} ${options?.body as string}`;
      // Whatever looks like a token, a digest or a verifier on its way out.
      if (!sent.includes("=== MOBILE WEBVIEW LOGS")) secrets.push(...(sent.match(/[\w-]{40,90}/g) ?? []));
    }
  };

  await visitAll();
  await visitAll(() => {
    for (const { account } of services) {
      account.dropAccessToken();
      account.state.refusesRefresh = true;
    }
  });
  collectSecrets();
  outside.mockImplementation(async (address, options) => {
    throw new TypeError(`Failed to fetch ${address as string} ${JSON.stringify(options)}`);
  });
  await visitAll();

  const log = capturedLines().join("\n");
  expect(capturedLines().length, "the tour met failures").toBeGreaterThan(5);
  expect(new Set(secrets).size).toBeGreaterThan(20);
  for (const secret of [...secrets, "915378", "kestrune-code-5", "avatar-code-6"]) {
    expect(log).not.toContain(secret);
  }
  for (const spy of print) spy.mockRestore();
});
