import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { LevelContext, type LevelValue } from "#/achievements/level/context";
import { getRankForLevel } from "#/lib/config";
import { renderIn } from "../../../../tests/inLanguage";
import { LevelProgressCard } from "./LevelProgressCard";

const show = (currentLevel: number, xpProgressPercent = 40) => {
  const level = {
    currentLevel,
    currentXP: 80,
    totalXP: 12_345,
    xpNeededForNextLevel: 200,
    xpProgressPercent,
    currentRank: getRankForLevel(currentLevel),
    isLoading: false,
  } as LevelValue;
  return renderIn(
    "en",
    <LevelContext value={level}>
      <LevelProgressCard />
    </LevelContext>,
  );
};

test.each([
  [9, "0-10", "Next Level: 10"],
  [10, "0-10", "Next Rank: Advanced"],
  [50, "41-50", "Next Rank: Legend"],
  [73, "51+", "Next Level: 74"],
])("level %i tells what comes next", async (level, range, next) => {
  const { container } = await show(level, 99.6);
  const text = container.textContent;
  for (const part of [`Level ${level}`, "(12,345 XP)", range, "120 XP remaining", next]) {
    expect(text).toContain(part);
  }
  await expect.element(page.getByRole("progressbar")).toHaveTextContent("100%");
});
