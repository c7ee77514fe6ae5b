import { beforeEach, expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { sendWindowEvent } from "#/lib/events";
import { AccountInitContext, type AccountInitValue } from "../init/context";
import { type FeatureFlagsValue, useFeatureFlags } from "./context";
import { FeatureFlagsProvider } from "./FeatureFlagsProvider";

let value: FeatureFlagsValue;
function Reader() {
  value = useFeatureFlags();
  return null;
}
const show = (featureFlags?: object) =>
  render(
    <AccountInitContext
      value={
        { data: { notifications: [], featureFlags }, isInitialized: true } as unknown as AccountInitValue
      }
    >
      <FeatureFlagsProvider>
        <Reader />
      </FeatureFlagsProvider>
    </AccountInitContext>,
  );

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(window, "fetch").mockRejectedValue(new TypeError("Failed to fetch"));
});

test("only a plain no switches off, and it lasts until another answer", async () => {
  const { unmount } = await show({ shopEnabled: false, questsEnabled: null });
  await vi.waitFor(() => expect(value).toMatchObject({ loading: false }));
  expect(value.flags).toEqual({ shopEnabled: false, questsEnabled: true });
  await unmount();

  await show();
  await vi.waitFor(() => expect(value).toMatchObject({ loading: false }));
  expect(value.flags.shopEnabled).toBe(false);
  vi.mocked(fetch).mockResolvedValue(Response.json({ featureFlags: {} }));
  sendWindowEvent("quillaby-user-login");
  await vi.waitFor(() => expect(value.flags.shopEnabled).toBe(true));
});
