import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { AccountInitContext, type AccountInitValue } from "#/account/init/context";
import { NotificationContext, type NotificationsValue } from "#/account/notifications/context";
import { storeUserSession } from "#/account/session";
import { createMobileApi } from "#/bridge/mobileApi";
import { renderIn } from "../../tests/inLanguage";
import { useWishRewardNews } from "./useWishRewardNews";

const addNotification = vi.fn();
const asked = vi.fn();
let rewards: { id: string }[];

beforeEach(() => {
  window.api = createMobileApi();
  localStorage.clear();
  storeUserSession({ token: "token", user: { id: "ada", username: "ada" } });
  vi.spyOn(window, "fetch").mockImplementation(async (address) => {
    const { pathname, searchParams } = new URL(address as string);
    if (pathname !== "/wishes/my-rewards") return new Response("<html>");
    asked(searchParams.get("user_account_id"));
    return Response.json({ success: true, rewards });
  });
});

const News = () => <p>{useWishRewardNews(true, 0) ? "A reward waits" : "Nothing new"}</p>;
const show = (wishlistRewards?: number) =>
  renderIn(
    "en",
    <AccountInitContext
      value={
        { data: { notifications: [], wishlistRewards }, isInitialized: true } as unknown as AccountInitValue
      }
    >
      <NotificationContext
        value={{ addNotification, notifications: [], unreadCount: 0 } as unknown as NotificationsValue}
      >
        <News />
      </NotificationContext>
    </AccountInitContext>,
  );
const reward = () => page.getByText("A reward waits");

test("each reward of a wish is announced once, also after a broken list of the announced ones", async () => {
  localStorage.setItem("wishlist_reward_notified", "{broken");
  rewards = [{ id: "a" }];
  const first = await show();
  await expect.element(reward()).toBeVisible();
  await first.unmount();
  rewards = [{ id: "a" }, { id: "b" }, { id: "c" }];
  const second = await show();
  await vi.waitFor(() => expect(addNotification).toHaveBeenCalledTimes(2));
  await second.unmount();
  await show();
  await expect.element(reward()).toBeVisible();
  expect(addNotification.mock.calls.map(([{ message }]) => (message as string).slice(0, 9))).toEqual([
    "A reward ",
    "2 rewards",
  ]);
  expect(asked).toHaveBeenLastCalledWith("ada");
});

test("no rewards, no question", async () => {
  asked.mockClear();
  await show(0);
  await expect.element(page.getByText("Nothing new")).toBeVisible();
  expect(asked).not.toHaveBeenCalled();
});
