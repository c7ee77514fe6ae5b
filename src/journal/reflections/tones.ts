/** The colour family of each part of the week: an icon's chip, and the light behind a card. */
export const TONES = {
  yellow: {
    chip: "bg-yellow-500/15 text-yellow-300 in-data-[theme=light]:text-yellow-700",
    title: "text-yellow-200 in-data-[theme=light]:text-yellow-800",
    card: "from-yellow-500/10",
  },
  green: {
    chip: "bg-green-500/15 text-green-300 in-data-[theme=light]:text-green-700",
    title: "text-green-200 in-data-[theme=light]:text-green-800",
    card: "from-green-500/10",
  },
  blue: {
    chip: "bg-blue-500/15 text-blue-300 in-data-[theme=light]:text-blue-700",
    title: "text-blue-200 in-data-[theme=light]:text-blue-800",
    card: "from-blue-500/10",
  },
  pink: {
    chip: "bg-pink-500/15 text-pink-300 in-data-[theme=light]:text-pink-700",
    title: "text-pink-200 in-data-[theme=light]:text-pink-800",
    card: "from-pink-500/10",
  },
};

export type Tone = keyof typeof TONES;
