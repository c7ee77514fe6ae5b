import { expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { AchievementContext, type AchievementsValue } from "#/achievements/store/context";
import { createMobileApi } from "#/bridge/mobileApi";
import { SeasonProvider } from "./SeasonProvider";

test("places won in past seasons are achievements as soon as the journal is open", async () => {
  window.api = createMobileApi();
  const podiums = [{ rank: 2 }, { rank: 4 }, { rank: 1 }].map((podium) => ({ ...podium, season_id: "a" }));
  localStorage.setItem("quillaby_season_podiums", JSON.stringify(podiums));
  const unlockAchievement = vi.fn();
  await render(
    <AchievementContext value={{ unlockAchievement } as unknown as AchievementsValue}>
      <SeasonProvider>{null}</SeasonProvider>
    </AchievementContext>,
  );
  expect(unlockAchievement.mock.calls).toEqual([["season_rank_2"], ["season_rank_1"]]);
  localStorage.clear();
});
