import { errorName } from "./errorMessage";
import { inTurnAcrossWindows } from "./queue";
import { noteText, readStoredJson, removeStored, writeStoredJson } from "./storage";
import type { StoredKey } from "./storedKeys";

/**
 * Rewards on their way to this device. A claim stays here until all that it brings is kept: a lost answer, a full
 * device or a page that dies costs nothing. The service knows each claim by an id of its own, answers it again as
 * it did the first time, and gives once.
 */
export function createClaims<Claim extends object>(
  key: StoredKey,
  isClaim: (stored: Partial<Claim>) => boolean,
) {
  /** Asks for what was claimed and keeps it here. Throws when that has to be done once more. */
  type Settle<Answer> = (claim: Claim) => Promise<Answer>;

  const read = (): Claim[] => {
    const stored = readStoredJson<unknown>(key, []);
    if (!Array.isArray(stored)) return [];
    return (stored as (Partial<Claim> | null)[]).filter(
      (one): one is Claim => typeof one === "object" && one !== null && isClaim(one),
    );
  };

  async function settleAndForget<Answer>(claim: Claim, settle: Settle<Answer>): Promise<Answer> {
    const answer = await settle(claim);
    const settled = JSON.stringify(claim);
    const others = read().filter((other) => JSON.stringify(other) !== settled);
    if (others.length > 0) noteText(key, JSON.stringify(others));
    else removeStored(key);
    return answer;
  }

  /** One at a time in all windows of the journal: none keeps once more what another is keeping. */
  const inTurn = <T>(task: () => Promise<T>) => inTurnAcrossWindows(key, task);

  return {
    isAnyOnItsWay: () => read().length > 0,

    /** Where there is no room for the claim, there is none for what it brings: then it throws and asks nobody. */
    claim: <Answer>(isSame: (claim: Claim) => boolean, make: () => Claim, settle: Settle<Answer>) =>
      inTurn(async () => {
        const claims = read();
        const known = claims.find(isSame);
        const claim = known ?? make();
        if (!known) writeStoredJson(key, [...claims, claim]);
        return settleAndForget(claim, settle);
      }),

    /** Claims once more what didn't arrive before; answers what has come of it now. */
    async repeat<Answer>(settle: Settle<Answer>): Promise<{ claim: Claim; answer: Answer }[]> {
      if (read().length === 0) return [];
      return inTurn(async () => {
        const settled: { claim: Claim; answer: Answer }[] = [];
        for (const claim of read()) {
          try {
            settled.push({ claim, answer: await settleAndForget(claim, settle) });
          } catch (error) {
            console.error("Failed to claim reward:", errorName(error));
          }
        }
        return settled;
      });
    },
  };
}
