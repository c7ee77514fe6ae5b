/** The whole number that a text begins with; nothing when it begins with none. */
const leadingNumber = (text: string): number | undefined => {
  const digits = /^\d+/.exec(text);
  return digits ? Number(digits[0]) : undefined;
};

const compareTexts = (a: string, b: string): number => (a < b ? -1 : a > b ? 1 : 0);

function compareTags(a: string, b: string): number {
  const [numberA, numberB] = [leadingNumber(a), leadingNumber(b)];
  if (numberA !== undefined && numberB !== undefined) return numberA - numberB;
  const [partsA, partsB] = [a.split("."), b.split(".")];
  for (let i = 0; i < Math.max(partsA.length, partsB.length); i++) {
    const [partA = "", partB = ""] = [partsA[i], partsB[i]];
    const [countA, countB] = [leadingNumber(partA), leadingNumber(partB)];
    const difference =
      countA !== undefined && countB !== undefined ? countA - countB : compareTexts(partA, partB);
    if (difference !== 0) return difference;
  }
  return 0;
}

/**
 * Orders versions like "0.4.8-beta.8": negative when `a` is the older one. A release comes after its
 * prereleases. What follows a second hyphen doesn't count.
 */
export function compareVersions(a: string, b: string): number {
  const [[baseA = "", tagA], [baseB = "", tagB]] = [a.split("-"), b.split("-")];
  const [numbersA, numbersB] = [baseA.split("."), baseB.split(".")];
  for (let i = 0; i < 3; i++) {
    const difference = (leadingNumber(numbersA[i] ?? "") ?? 0) - (leadingNumber(numbersB[i] ?? "") ?? 0);
    if (difference !== 0) return Math.sign(difference);
  }
  if (tagA === undefined || tagB === undefined)
    return Number(tagA === undefined) - Number(tagB === undefined);
  return compareTags(tagA, tagB);
}
