import { noteText, readStoredText } from "#/lib/storage";

/** One count for the dinos of all pages. */
const KEY = "dino_pet_count";

const REWARDS: Record<number, string> = {
  1: "pet_the_dino",
  5: "dino_friend",
  10: "dino_bff",
  100: "dino_whisperer",
  1000: "dino_superfan",
  5000: "dino_master_brix",
};

/** Counts a tap on a dino and unlocks what it earns. */
export function petTheDino(unlockAchievement: (id: string) => void): void {
  const stored = Number.parseInt(readStoredText(KEY) ?? "", 10);
  const count = (stored > 0 ? stored : 0) + 1;
  noteText(KEY, String(count));
  console.info(`🦕 Dino gestreichelt! Klicks: ${count}/5000`);
  const reward = REWARDS[count];
  if (reward) unlockAchievement(reward);
}
