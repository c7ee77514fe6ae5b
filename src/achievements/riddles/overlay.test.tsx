import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { NotificationContext, type NotificationsValue } from "#/account/notifications/context";
import { createMobileApi } from "#/bridge/mobileApi";
import { sendNamedEvent } from "#/lib/events";
import { expectReadableInEveryTheme } from "../../../tests/everyTheme";
import { renderIn } from "../../../tests/inLanguage";
import { RiddleChallengeOverlay } from "./RiddleChallengeOverlay";
import { RiddleChallengeProvider } from "./RiddleChallengeProvider";

const addNotification = vi.fn();
const open = (lang = "en", splashReady = true) =>
  renderIn(
    lang,
    <NotificationContext value={{ addNotification } as unknown as NotificationsValue}>
      <RiddleChallengeProvider splashReady={splashReady}>
        <RiddleChallengeOverlay />
      </RiddleChallengeProvider>
    </NotificationContext>,
  );
const store = (state: object) => localStorage.setItem("quillaby_riddle_state_v1", JSON.stringify(state));
const stored = () => JSON.parse(localStorage.getItem("quillaby_riddle_state_v1") ?? "{}") as object;
const dialog = page.getByRole("dialog");
const button = (name: string | RegExp) => page.getByRole("button", { name });

beforeEach(async () => {
  await page.viewport(390, 800);
  window.api = createMobileApi();
  addNotification.mockClear();
});
afterEach(() => vi.useRealTimers());

test("an offer waits for the greeting's end; neither keys nor a press beside it answer", async () => {
  store({ status: "offer" });
  const { unmount } = await open("en", false);
  await new Promise(requestAnimationFrame);
  await expect.element(dialog).not.toBeInTheDocument();
  await unmount();
  await open();
  await expect.element(dialog).toBeVisible();
  await expect.poll(() => dialog.element().contains(document.activeElement)).toBe(true);
  await userEvent.keyboard("{Escape}{Enter} ");
  (dialog.element().parentElement as HTMLElement).click();
  expect(stored()).toEqual({ status: "offer" });

  await button("Yes, let's go").click();
  await expect.element(page.getByText("Day 1 / 9 — Q")).toBeVisible();
  await expect.element(page.getByRole("timer")).toHaveTextContent(/Timer: 0[45]:/);
});

test("a riddle with a wrong answer, a hint and the right answer", async () => {
  store({ status: "active", currentIndex: 3, hintsUsed: 2, hintedQuestions: [0, 1] });
  await open("es");
  const field = page.getByRole("textbox");
  await field.fill("aire");
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByText("No del todo. Inténtalo otra vez.")).toBeVisible();
  await expect.element(field).toHaveValue("aire");
  await button("Ver pista").click();
  await expect.element(page.getByText("Quien sale en último lugar me apaga.")).toBeVisible();
  await expect.element(page.getByText("Pistas restantes: 0/3")).toBeVisible();
  await userEvent.keyboard("{Escape}");
  await field.fill(" LA LUZ");
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  await button("OK").click();
  // Not whether it can be seen: it grows from nothing, and the clock goes on with each look that waits for it.
  await expect.element(page.getByText("✓")).toBeInTheDocument();
  // It counts from the tick on, whatever happens now.
  expect(stored()).toMatchObject({ currentIndex: 4, skipCount: 0, activeQuestionExpiresAt: null });
  vi.runAllTimers();
  await expect.element(dialog).not.toBeInTheDocument();
});

test("everybody can read offer, riddle and result", async () => {
  store({ status: "offer" });
  const offer = await open("fr");
  await expect.element(dialog).toBeVisible();
  await expectReadableInEveryTheme();
  await offer.unmount();
  store({ status: "active" });
  const riddle = await open("fr");
  await button("Voir l'indice").click();
  await button("OK").click();
  await expectReadableInEveryTheme();
  await riddle.unmount();
  for (const status of ["completed", "aborted"]) {
    store({ status, rewardGiven: true });
    const result = await open("fr");
    await expect.element(page.getByRole("status")).toBeVisible();
    await expectReadableInEveryTheme();
    await result.unmount();
  }
});

test("an open riddle comes back with its clock, and a late one is lost", async () => {
  const put = (minutesAgo: number) => {
    const at = Date.now() - minutesAgo * 60_000;
    store({
      status: "active",
      lastPromptAt: new Date(at).toISOString(),
      activeQuestionExpiresAt: new Date(at + 300_000).toISOString(),
    });
  };
  put(3);
  const { unmount } = await open();
  await expect.element(page.getByRole("timer")).toHaveTextContent(/0[12]:\d\d/);
  await unmount();
  put(6);
  await open();
  await expect.poll(stored).toMatchObject({ currentIndex: 1, skipCount: 1, activeQuestionExpiresAt: null });
  await expect.element(dialog).not.toBeInTheDocument();
});

test("the reward is told when it is there, and once by the bell", async () => {
  store({ status: "completed", hintsUsed: 1, currentIndex: 9 });
  const grantItems = vi.spyOn(window.api.avatar, "grantItems").mockRejectedValueOnce(new Error("offline"));
  vi.spyOn(console, "error").mockImplementation(() => undefined);
  const first = await open("de");
  const toast = button(/Geschafft! Accessoires freigeschaltet/);
  await expect.poll(() => grantItems.mock.settledResults[0]?.type).toBe("rejected");
  await expect.element(toast).not.toBeInTheDocument();
  await first.unmount();

  const second = await open("de");
  await toast.click();
  await expect.poll(() => location.hash).toBe("#/profile");
  expect(addNotification).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ type: "riddle_complete", message: "Snow Fox wartet auf dich." }),
  );
  await second.unmount();
  await open("de");
  await new Promise(requestAnimationFrame);
  await expect.element(toast).not.toBeInTheDocument();
  expect(addNotification).toHaveBeenCalledOnce();
});

test("a special achievement leaves one word by the bell, in the language of the moment", async () => {
  await open("it");
  for (const id of ["snake_1000", "snake_1000", "beta_legend"]) sendNamedEvent(`${id}:unlocked`);
  expect(addNotification.mock.calls.map(([{ title, action }]) => [title, action?.route])).toEqual([
    ["Dio dei serpenti! ⚡", undefined],
    ["Nuovo outfit sbloccato!", "/profile"],
  ]);
});
