import type { Mood } from "../entry";

interface MoodLook {
  emoji: string;
  /** The chosen chip: from its colour to its neighbour, with a border and a glow of its own. */
  chip: string;
}

/** White text stands on each chip: the colours lie over black, in light themes too. */
export const MOOD_LOOKS: Record<Mood, MoodLook> = {
  happy: {
    emoji: "😊",
    chip: "from-amber-600/80 to-yellow-700/80 border-amber-500 shadow-amber-500/35",
  },
  excited: {
    emoji: "🎉",
    chip: "from-fuchsia-500/80 to-pink-500/80 border-fuchsia-500 shadow-fuchsia-500/35",
  },
  grateful: {
    emoji: "🙏",
    chip: "from-purple-500/80 to-violet-500/80 border-purple-500 shadow-purple-500/35",
  },
  calm: {
    emoji: "😌",
    chip: "from-cyan-600/80 to-teal-600/80 border-cyan-500 shadow-cyan-500/35",
  },
  neutral: {
    emoji: "😐",
    chip: "from-slate-500/80 to-gray-500/80 border-slate-400 shadow-slate-500/35",
  },
  tired: {
    emoji: "😴",
    chip: "from-indigo-500/80 to-blue-500/80 border-indigo-400 shadow-indigo-500/35",
  },
  sad: {
    emoji: "😢",
    chip: "from-blue-500/80 to-sky-600/80 border-blue-500 shadow-blue-500/35",
  },
  angry: {
    emoji: "😠",
    chip: "from-red-500/80 to-orange-600/80 border-red-500 shadow-red-500/35",
  },
  anxious: {
    emoji: "😰",
    chip: "from-emerald-600/80 to-teal-600/80 border-emerald-500 shadow-emerald-500/35",
  },
};
