import { expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { createMobileApi } from "#/bridge/mobileApi";
import { sendWindowEvent } from "#/lib/events";
import { updateSettings } from "#/settings/updateSettings";
import { renderIn } from "../../../../tests/inLanguage";
import { NameEditor } from "./NameLine";
import { PROFILE_TEXTS } from "./texts";

test.each([
  ["is kept when its page is left", undefined, "Ada"],
  ["goes with all data, also when another window deletes them", "hardReset", undefined],
] as const)("a name that is being written %s", async (_, event, kept) => {
  window.api = createMobileApi();
  await updateSettings({ userName: undefined });
  const { unmount } = await renderIn("en", <NameEditor name="" texts={PROFILE_TEXTS.en} onClose={vi.fn()} />);
  await userEvent.keyboard("Ada");
  if (event) sendWindowEvent(event);
  await unmount();
  // In turn with what the editor itself has to save.
  expect((await updateSettings({})).userName).toBe(kept);
});
