/** What the riddle asks for. By night it shows the first German word, by day the rest of the phrase. */
const [FIRST, SECOND] = ["sei", "dankbar"] as const;

const ANSWERS = [`${FIRST} ${SECOND}`, "be thankful"];

/** Eight binary digits for each character. */
const toBinary = (text: string): string =>
  Array.from(text, (character) => character.charCodeAt(0).toString(2).padStart(8, "0")).join(" ");

export const BINARY_RIDDLE_NIGHT_CODE = toBinary(FIRST);
export const BINARY_RIDDLE_DAY_CODE = toBinary(` ${SECOND}`);

export const isRiddleAnswer = (text: string): boolean => ANSWERS.includes(text.toLowerCase().trim());

export const isNight = (now = new Date()): boolean => now.getHours() >= 22 || now.getHours() < 6;
