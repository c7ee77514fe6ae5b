import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { NotificationContext, type NotificationsValue } from "#/account/notifications/context";
import { LevelContext, type LevelValue } from "#/achievements/level/context";
import { createMobileApi } from "#/bridge/mobileApi";
import { renderIn } from "../../../tests/inLanguage";
import { sortWishes } from "./useWishes";
import { WishlistModal } from "./WishlistModal";
import type { Wish } from "./wishService";

const addXP = vi.fn();
const addNotification = vi.fn();
const onClose = vi.fn();

const wish = (id: string, fields: Partial<Wish> = {}): Wish => ({
  id,
  title: id,
  status: "approved",
  upvotes: 0,
  downvotes: 0,
  created_at: "2026-01-01T00:00:00Z",
  ...fields,
});

/** What the service answers, by method and the path's end; a function decides at each request. */
let answers: Record<string, unknown>;
const sent: { path: string; body: Record<string, unknown> }[] = [];
beforeEach(() => {
  window.api = createMobileApi();
  localStorage.clear();
  sent.length = 0;
  addXP.mockReset();
  addNotification.mockReset();
  answers = { "GET /maintenance-status": {}, "GET /wishes/my-rewards": { success: true, rewards: [] } };
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(window, "fetch").mockImplementation(async (address, { method = "GET", body } = {}) => {
    const path = `${method} ${new URL(address as string).pathname}`;
    if (body) sent.push({ path, body: JSON.parse(body as string) as Record<string, unknown> });
    const answer = answers[path];
    const given: unknown = typeof answer === "function" ? (answer as () => unknown)() : answer;
    return given ? Response.json(given) : new Response("<html>", { status: 502 });
  });
});

const show = () =>
  renderIn(
    "en",
    <LevelContext value={{ addXP } as unknown as LevelValue}>
      <NotificationContext value={{ addNotification } as unknown as NotificationsValue}>
        <WishlistModal isOpen onClose={onClose} />
      </NotificationContext>
    </LevelContext>,
  );
const button = (name: string) => page.getByRole("button", { name });

test("the most wanted come first, what came true by its day, and the rest nowhere", () => {
  const { open, implemented } = sortWishes([
    wish("low", { downvotes: 1 }),
    wish("first", { upvotes: 3 }),
    wish("second", { upvotes: 4, downvotes: 1, status: "planned" }),
    wish("undated", { status: "implemented", created_at: "2026-03-01T00:00:00Z" }),
    wish("old", { status: "implemented", implemented_at: "2026-02-01T00:00:00Z" }),
    wish("new", { status: "implemented", implemented_at: "2026-04-01T00:00:00Z" }),
    wish("hidden", { status: "rejected", upvotes: 9 }),
  ]);
  expect(open.map(({ id }) => id)).toEqual(["first", "second", "low"]);
  expect(implemented.map(({ id }) => id)).toEqual(["new", "undated", "old"]);
});

test("a list that can't be had is no empty list, and can be asked for again", async () => {
  await show();
  await expect.element(page.getByRole("alert")).toHaveTextContent("The wishes couldn't be loaded.");
  await expect.element(page.getByText("No open wishes yet")).not.toBeInTheDocument();
  answers["GET /wishes"] = { success: true, wishes: [] };
  await button("Try again").click();
  await expect.element(page.getByText("No open wishes yet")).toBeVisible();
});

test("a vote whose answer got lost isn't taken back by pressing again", async () => {
  const moon = wish("Moon");
  answers["GET /wishes"] = { success: true, wishes: [moon] };
  await window.api.leaderboard.getDeviceHash();
  await show();
  const up = button("Vote for it: Moon");
  // Neither the vote nor the list after it gets an answer.
  await expect.element(up).toBeVisible();
  answers["GET /wishes"] = undefined;
  await up.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("The wishes couldn't be loaded.");
  await up.click();
  answers["GET /wishes"] = { success: true, wishes: [{ ...moon, upvotes: 1 }], userVotes: { Moon: 1 } };
  await button("Try again").click();
  await expect.element(up).toHaveAttribute("aria-pressed", "true");
  expect(sent).toHaveLength(1);
});

test("what is no wish and no reward is left out, and the rest is shown", async () => {
  const [moon, nameless] = [wish("Moon"), { ...wish("2"), title: { en: "Sun" } }];
  const { upvotes: _upvotes, ...uncounted } = wish("Star");
  answers["GET /wishes"] = { success: true, wishes: [null, "text", nameless, moon, uncounted] };
  answers["GET /wishes/my-rewards"] = { success: true, rewards: [null, {}, { id: 1, title: ["Sea"] }] };
  await window.api.leaderboard.getDeviceHash();
  await show();
  await expect.element(page.getByRole("tab", { name: "Open (2)" })).toBeVisible();
  expect(page.getByRole("listitem").elements()).toHaveLength(2);
  await expect.element(button("Your wish was implemented! 1")).toBeVisible();
});

test("a reward whose answer was lost or that found no room comes with the next opening, and pays once", async () => {
  const reward = { id: "moon", title: "Moon", reward_type: "both", xp_reward: 40 };
  const gift = { success: true, xp_reward: 40, avatar_code: "WISH-1" };
  const claims = [undefined, undefined, gift, gift];
  answers["GET /wishes"] = { success: true, wishes: [] };
  // Once it is given away, the service lists it no more.
  answers["GET /wishes/my-rewards"] = () => ({ success: true, rewards: sent.length > 0 ? [] : [reward] });
  answers["POST /wishes/moon/claim-reward"] = () => claims[sent.length - 1];
  await window.api.leaderboard.getDeviceHash();
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  const { unmount } = await show();
  await button("Your wish was implemented!").click();
  await button("Claim Reward").click();
  await vi.waitFor(() =>
    expect(console.error).toHaveBeenCalledWith(expect.stringContaining("claim"), expect.anything()),
  );
  expect(sent).toHaveLength(0);
  full.mockRestore();

  await button("Your wish was implemented!").click();
  await button("Claim Reward").click();
  await vi.waitFor(() => expect(sent).toHaveLength(2));
  await unmount();
  expect(addXP).not.toHaveBeenCalled();

  // The points find no room.
  addXP.mockResolvedValueOnce({ totalXP: 0 }).mockResolvedValue({ totalXP: 40 });
  const second = await show();
  await vi.waitFor(() => expect(addXP).toHaveBeenCalledOnce());
  await second.unmount();
  expect(addNotification).not.toHaveBeenCalled();

  const third = await show();
  await expect.element(page.getByText("+40 XP")).toBeVisible();
  await third.unmount();
  await show();
  await expect.element(page.getByText("No open wishes yet")).toBeVisible();
  expect(addXP).toHaveBeenCalledTimes(2);
  expect(sent).toEqual([sent[0], sent[0], sent[0], sent[0]]);
  expect(JSON.parse(localStorage.getItem("wishlist_avatar_codes")!)).toMatchObject([{ code: "WISH-1" }]);
  expect(addNotification).toHaveBeenCalledOnce();
});

test("a wish is filed once, however often its report has to be sent", async () => {
  await window.api.leaderboard.getDeviceHash();
  window.api.leaderboard.getLocalData = async () => ({ userId: "1", username: "Ada" });
  const send = vi
    .spyOn(window.api.feedback, "send")
    .mockResolvedValueOnce({ ok: false, error: "Discord error: 500" });
  answers["GET /wishes"] = { success: true, wishes: [] };
  answers["POST /wishes"] = { success: true };
  await show();
  await button("Submit a wish").click();
  await page.getByLabelText("Message").fill(`${"A calendar with the moon. ".repeat(10)} `);
  await button("Send Feedback").click();
  await expect.element(page.getByText("Failed to send feedback (Discord error: 500)")).toBeVisible();
  send.mockResolvedValue({ ok: true });
  await button("Send Feedback").click();
  await vi.waitFor(() => expect(localStorage.getItem("has_sent_feedback")).toBe("true"));
  expect(sent).toHaveLength(1);
  const message = "A calendar with the moon. ".repeat(10).trim();
  expect(sent[0]?.body).toMatchObject({
    title: message.slice(0, 200),
    description: message,
    username: "Ada",
  });
});
