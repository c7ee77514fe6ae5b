import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { storeUserSession } from "#/account/session";
import { sendWindowEvent } from "#/lib/events";
import { renderIn } from "../../tests/inLanguage";
import { useQuillets } from "./useQuillets";

const PENDING_KEY = "quillaby_pending_quillets";
let answer: () => Promise<Response>;

beforeEach(() => {
  localStorage.clear();
  storeUserSession({ token: "token", user: { id: "ada", username: "ada" } });
  answer = async () => Response.json({ success: true, balance: 40 });
  vi.spyOn(window, "fetch").mockImplementation(() => answer());
  vi.spyOn(console, "error").mockReturnValue();
});

function Quillets() {
  const { balance, earned, isShopCalling } = useQuillets("");
  return <p>{`${balance} there, ${earned ?? 0} new${isShopCalling ? ", come in" : ""}`}</p>;
}
const shows = (text: string) => expect.element(page.getByText(text, { exact: true })).toBeVisible();

test("a reward is celebrated once, whether it came in before or while the page was there", async () => {
  localStorage.setItem(PENDING_KEY, '{"amount":25}');
  const first = await renderIn("en", <Quillets />);
  await shows("40 there, 25 new, come in");
  localStorage.setItem(PENDING_KEY, '{"amount":5}');
  sendWindowEvent("quillets:earned", { amount: 5, source: "achievement" });
  await shows("45 there, 5 new, come in");
  await first.unmount();
  await renderIn("en", <Quillets />);
  await shows("40 there, 0 new");
});

test("a broken reward is forgotten, and no failure changes what is known", async () => {
  localStorage.setItem(PENDING_KEY, "{broken");
  await renderIn("en", <Quillets />);
  await shows("40 there, 0 new");
  expect(localStorage.getItem(PENDING_KEY)).toBeNull();
  const failures = [
    () => Promise.reject(new TypeError("Failed to fetch")),
    async () => new Response("<html>Hotel WLAN</html>"),
    async () => Response.json({ success: false, balance: 3 }, { status: 503 }),
  ];
  for (const failure of failures) {
    answer = failure;
    sendWindowEvent("quillets-balance-update");
  }
  answer = async () => Response.json({ success: true, balance: 0 });
  await shows("40 there, 0 new");
  sendWindowEvent("quillets-balance-update");
  await shows("0 there, 0 new");
});

test("an answer that comes after the sign-out is nobody's", async () => {
  let arrive = () => {};
  answer = () =>
    new Promise((resolve) => (arrive = () => resolve(Response.json({ success: true, balance: 40 }))));
  await renderIn("en", <Quillets />);
  await vi.waitFor(() => expect(window.fetch).toHaveBeenCalled());
  answer = async () => Response.json({ success: true, balance: 7 });
  storeUserSession({ token: "other", user: { id: "bob", username: "bob" } });
  await shows("7 there, 0 new");
  arrive();
  for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame);
  await shows("7 there, 0 new");
});
