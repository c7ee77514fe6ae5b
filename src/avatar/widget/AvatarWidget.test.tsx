import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { type AchievementsValue, AchievementContext } from "#/achievements/store/context";
import { createMobileApi } from "#/bridge/mobileApi";
import { renderIn } from "../../../tests/inLanguage";
import { type AvatarConfig, DEFAULT_AVATAR_CONFIG } from "../catalogue";
import { AvatarWidget } from "./AvatarWidget";

const unlockAchievement = vi.fn();

beforeEach(() => {
  vi.restoreAllMocks();
  unlockAchievement.mockReset();
  window.api = createMobileApi();
});

const store = (look: Partial<AvatarConfig>) =>
  window.api.db.setAvatarConfig(JSON.stringify({ ...DEFAULT_AVATAR_CONFIG, ...look }));
const stored = async () => JSON.parse((await window.api.db.getAvatarConfig()) ?? "null") as AvatarConfig;

const show = (lang = "en") =>
  renderIn(
    lang,
    <AchievementContext
      value={{ hasAchievement: () => false, unlockAchievement } as Partial<AchievementsValue> as never}
    >
      <AvatarWidget size={100} showEditButton />
      <div data-testid="other">
        <AvatarWidget moodOverride="sad" />
      </div>
    </AchievementContext>,
  );

const openBuilder = async () => {
  await page.getByRole("button", { name: "Edit avatar" }).first().click();
  await expect.element(page.getByRole("dialog")).toBeVisible();
};

/** Green hair is nowhere else in the picture. */
const GREEN = '[fill="#7cb342"]';

test("a saved look is stored and shows everywhere; what the builder doesn't offer stays in it", async () => {
  await store({
    autoMood: true,
    outfit: "space-suit",
    accessories: { jetpack: true, catHat: false, wizardHat: true },
  });
  await show();
  await openBuilder();
  await page.getByRole("tab", { name: "Hair" }).click();
  await page.getByRole("button", { name: "Green" }).click();
  await page.getByRole("button", { name: "Save Avatar" }).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(await stored()).toMatchObject({
    hairColor: "#7cb342",
    eyes: "normal",
    autoMood: true,
    outfit: "space-suit",
    accessories: { jetpack: true, wizardHat: true },
  });
  await vi.waitFor(() => expect(page.getByTestId("other").element().querySelector(GREEN)).not.toBeNull());
});

test("a look that can't be stored stays in the builder, and says so", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  await show();
  await openBuilder();
  await page.getByRole("button", { name: "Male", exact: true }).click();
  vi.spyOn(window.api.db, "setAvatarConfig").mockRejectedValueOnce(new Error("The device is full"));
  const save = page.getByRole("button", { name: "Save Avatar" });
  await save.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("couldn't be saved");
  await save.click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect((await stored()).gender).toBe("male");
});

test("what another window has stored since is what the builder begins with", async () => {
  await show();
  await openBuilder();
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  await store({ gender: "male" });
  window.dispatchEvent(new Event("focus"));
  await vi.waitFor(async () => {
    await openBuilder();
    const isMale = page.getByRole("button", { name: "Male", exact: true }).element().ariaPressed;
    await userEvent.keyboard("{Escape}");
    expect(isMale).toBe("true");
  });
});

test("a code brings its thing at once, and a refusal is never called a success", async () => {
  const redeem = vi.spyOn(window.api.avatar, "redeemCode");
  await show("de");
  await page.getByRole("button", { name: "Avatar bearbeiten" }).first().click();
  await page.getByRole("tab", { name: "Accessoires" }).click();
  const field = page.getByLabelText("Item Code einlösen");
  const enter = async (code: string) => {
    await field.fill(code);
    await userEvent.keyboard("{Enter}");
  };

  redeem.mockResolvedValueOnce({ success: true, data: { success: false } });
  await enter("avatar-1");
  await expect.element(page.getByText("Code ungültig")).toBeVisible();
  redeem.mockRejectedValueOnce(new Error("offline"));
  await enter("avatar-1");
  await expect.element(page.getByText("Netzwerkfehler")).toBeVisible();
  expect(unlockAchievement).not.toHaveBeenCalled();

  redeem.mockImplementationOnce(async () => {
    localStorage.setItem("qb_avatar_unlocks", '[null, {"item_type":"accessory","item_id":"squirrel"}]');
    return { success: true, data: { success: true, item_type: "accessory", item_id: "squirrel" } };
  });
  await field.fill("avat-2");
  // Two letters were missing.
  await userEvent.keyboard("{ArrowLeft}{ArrowLeft}ar{Enter}");
  await expect.element(page.getByText("Eichhörnchen freigeschaltet! 🎉")).toBeVisible();
  expect(redeem).toHaveBeenLastCalledWith("AVATAR-2");
  expect(unlockAchievement).toHaveBeenCalledWith("coupon_collector");
  await expect.element(page.getByRole("checkbox", { name: /Eichhörnchen/ })).toBeVisible();
});

test("the exported picture has everything that is drawn in its frame, and moves", async () => {
  await store({ accessories: { palmTree: true } });
  const files: Blob[] = [];
  vi.spyOn(URL, "createObjectURL").mockImplementation((file) => `blob:${files.push(file as Blob)}`);
  const click = vi.spyOn(HTMLAnchorElement.prototype, "click").mockReturnValue();
  await show();
  await openBuilder();
  const preview = document.querySelector(".avatar-preview")!;
  await vi.waitFor(() => expect(preview.querySelector("svg [fill]")).not.toBeNull());
  await page.getByRole("button", { name: "Export" }).click();
  await vi.waitFor(() => expect(click).toHaveBeenCalled());

  document.body.insertAdjacentHTML("beforeend", `<div id="file">${await files[0]!.text()}</div>`);
  const picture = document.querySelector<SVGSVGElement>("#file svg")!;
  const { x, y, width, height } = picture.querySelector<SVGGElement>("[data-stays]")!.getBBox();
  const frame = picture.viewBox.baseVal;
  expect(width).toBeGreaterThan(150);
  expect([frame.x <= x, frame.y <= y]).toEqual([true, true]);
  expect([frame.x + frame.width >= x + width, frame.y + frame.height >= y + height]).toEqual([true, true]);
  expect(picture.querySelector("animateTransform")).not.toBeNull();
  document.querySelector("#file")?.remove();
});
