import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { createMobileApi } from "#/bridge/mobileApi";
import type { LeaderboardBridge } from "#/bridge/contract/account";
import { storeUserSession } from "#/account/session";
import { expectReadableInEveryTheme } from "../../../tests/everyTheme";
import { renderIn } from "../../../tests/inLanguage";
import { LeaderboardRegistration } from "./LeaderboardRegistration";
import { LeaderboardView } from "./LeaderboardView";

const POINTS = { xp: 900, achievement_points: 40 };
const row = (username: string, rank: number) => ({
  rank,
  username,
  country: "PL",
  xp: 900,
  achievement_points: 40,
  total_score: 940,
});

let board: LeaderboardBridge;
const linked: unknown[] = [];
beforeEach(() => {
  localStorage.clear();
  linked.length = 0;
  window.api = createMobileApi();
  board = {
    ...window.api.leaderboard,
    suggestUsername: async () => "Quillaby1234",
    checkRegistration: async () => ({ registered: false }),
    checkUsername: async (name) =>
      name === "Mira" ? { available: false, suggestion: "Mira77" } : { available: true },
    sync: vi.fn().mockResolvedValue({ success: true }),
    register: vi.fn().mockResolvedValue({ success: true }),
    getRanks: async () => ({
      user: { username: "Ada", country: "PL", total_score: 940 },
      global_rank: 2,
      total_global: 2,
    }),
    getGlobal: vi.fn().mockResolvedValue({ entries: [row("Mira", 1), row("Ada", 2)] }),
    getCountry: async () => ({ entries: [] }),
  };
  window.api = Object.assign(Object.create(window.api) as typeof window.api, { leaderboard: board });
  vi.stubGlobal("fetch", async (address: string, { body }: RequestInit) => {
    if (!address.endsWith("/account/link-leaderboard")) return Response.json({ maintenanceMode: "true" });
    const entry = JSON.parse(body as string) as { leaderboard_username: string };
    linked.push(entry);
    return entry.leaderboard_username === "Mira"
      ? Response.json({ success: false, error: "username_taken", suggestions: ["Mira_2"] }, { status: 409 })
      : Response.json({ success: true });
  });
});

test("points are reported once they have been read; the lists don't wait, and survive a lost answer", async () => {
  const view = (points?: typeof POINTS) => <LeaderboardView points={points} onAccountDeleted={vi.fn()} />;
  const screen = await renderIn("en", view());
  await expect.element(page.getByRole("listitem").nth(1)).toHaveTextContent("Ada");
  await expect.element(page.getByText("#2 of 2")).toBeVisible();
  await expect.element(page.getByRole("tab", { name: "Poland" })).toBeVisible();
  expect(board.sync).not.toHaveBeenCalled();
  // The rows fade in one after the other.
  const opacities = () =>
    page
      .getByRole("listitem")
      .elements()
      .map((row) => getComputedStyle(row).opacity);
  await expect.poll(opacities).toEqual(["1", "1"]);
  await expectReadableInEveryTheme();

  await screen.rerender(view(POINTS));
  await expect.poll(() => board.sync).toHaveBeenCalledExactlyOnceWith(POINTS);
  vi.mocked(board.getGlobal).mockResolvedValue({ entries: [] });
  board.getRanks = async () => ({ user: { username: "Ada" }, global_rank: 2 });
  const refresh = page.getByRole("button", { name: "Refresh" });
  await refresh.click();
  await expect.element(refresh).toBeEnabled();
  expect(page.getByRole("listitem").elements()).toHaveLength(2);
});

test("a device joins by a name that is free; a suggestion never replaces what was typed", async () => {
  let suggest: (name: string) => void = () => undefined;
  board.suggestUsername = () => new Promise((resolve) => (suggest = resolve));
  // From a place that was given up.
  localStorage.setItem("qb_season_identity", "earlier");
  const onComplete = vi.fn();
  await renderIn("en", <LeaderboardRegistration points={POINTS} onComplete={onComplete} />);
  const next = page.getByRole("button", { name: "Next" });
  await next.click();
  const field = page.getByRole("textbox", { name: "Username" });
  await userEvent.type(field, "Mi ra!ü");
  suggest("Quillaby1234");
  await expect.element(field).toHaveValue("Mira");
  await expect.element(page.getByText("Taken")).toBeVisible();
  await expect.element(next).toBeDisabled();
  await page.getByRole("button", { name: "Suggestion: Mira77" }).click();
  await next.click();
  await page.getByRole("button", { name: "Poland" }).click();
  await next.click();
  await page.getByRole("button", { name: "Join Leaderboard" }).click();
  await expect.poll(() => onComplete).toHaveBeenCalledOnce();
  expect(board.register).toHaveBeenCalledExactlyOnceWith({
    username: "Mira77",
    country: "PL",
    ...POINTS,
    season_identity: "earlier",
  });
});

test("an account joins under its own name, or under a free one when that is taken", async () => {
  storeUserSession({ token: "t", user: { id: 7, username: "Mira" } });
  const onComplete = vi.fn();
  await renderIn("en", <LeaderboardRegistration points={undefined} onComplete={onComplete} />);
  const next = page.getByRole("button", { name: "Next" });
  await next.click();
  await page.getByRole("button", { name: /^Use different name/ }).click();
  await expect.element(page.getByText("Quillaby1234")).toBeVisible();
  await page.getByRole("button", { name: /^Use account name/ }).click();
  await next.click();
  await next.click();
  const join = page.getByRole("button", { name: "Join Leaderboard" });
  await join.click();
  await page.getByRole("button", { name: "Mira_2" }).click();
  await next.click();
  await next.click();
  await join.click();
  await expect.poll(() => onComplete).toHaveBeenCalledOnce();
  expect(linked).toMatchObject([{ leaderboard_username: "Mira" }, { leaderboard_username: "Mira_2" }]);
  // The level wasn't read yet.
  expect(board.sync).not.toHaveBeenCalled();
});
