import { type MoodGroup, moodGroup } from "../layout/calendar/moodGroup";

interface DayColors {
  color: string;
  /** Red, green and blue of the ring around a day of the streak, and of the light behind it */
  ring: string;
  glow: string;
}

type ColorGroup = MoodGroup | "other";

const COLORFUL: Record<ColorGroup, DayColors> = {
  happy: { color: "#10b981", ring: "110 231 183", glow: "16 185 129" },
  neutral: { color: "#f97316", ring: "253 186 116", glow: "249 115 22" },
  sad: { color: "#ef4444", ring: "252 165 165", glow: "239 68 68" },
  other: { color: "#3b82f6", ring: "147 197 253", glow: "59 130 246" },
};

const GREY_RING = { ring: "156 163 175", glow: "156 163 175" };
const GREY: Record<ColorGroup, DayColors> = {
  happy: { color: "#1f2937", ...GREY_RING },
  neutral: { color: "#4b5563", ...GREY_RING },
  sad: { color: "#6b7280", ...GREY_RING },
  other: { color: "#374151", ...GREY_RING },
};

/** How a day on which something was written looks. */
export const dayColors = (mood: string | undefined, isColorful: boolean): DayColors =>
  (isColorful ? COLORFUL : GREY)[(mood && moodGroup(mood)) || "other"];
