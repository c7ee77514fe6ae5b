import type { JournalEntry } from "#/journal/entry";

const SONG = { id: "4uLU6hMCjMI", name: "Déjà vu", artists: ["Björk & “Friends”"] };

/** A journal with every kind of entry and every kind of name. `bytes` seeds the content of a file. */
export const madeUpJournal = {
  entries: [
    {
      id: "free",
      title: 'Ein "ruhiger" Abend in Köln \\ 🌙',
      content: "<p>Zoë sagte: „Ça va?“ &amp; lachte. 👩‍👩‍👧</p>\n\t<p>\u2028</p>",
      mood: "calm",
      tags: ["Größe", "naïve", "__proto__", "🍲"],
      media: [
        { type: "image", path: "media/1700000000000-F_to_1.jpg", name: "Föto 1.jpg", mime: "image/jpeg" },
        { type: "audio", path: 'media/ä "quoted" 🌿.m4a', name: 'ä "quoted" 🌿.m4a', mime: "audio/mp4" },
      ],
      coverImage: "media:media/1700000000000-F_to_1.jpg",
      locationName: "Café Müller, Köln",
      latitude: 50.9375,
      longitude: -0.0001,
      spotifyTrack: SONG,
      createdAt: "2025-11-02T19:30:00.000Z",
      updatedAt: "2025-11-02T20:00:00.000Z",
    },
    {
      id: "gratitude",
      title: "Three things",
      content: JSON.stringify({
        __mode: "quillaby",
        data: { gratitude: ["soup", "", "snow ❄️"], goodDeed: '"' },
      }),
      createdAt: "2025-11-03T19:30:00.000Z",
      updatedAt: "2025-11-03T19:30:00.000Z",
    },
    ...(["weekly", "monthly"] as const).map((mode) => ({
      id: mode,
      title: mode,
      content: JSON.stringify({ __mode: mode, period: "2025-W45", answers: { best: "{[,]}:\\" } }),
      createdAt: "2025-11-09T19:30:00.000Z",
      updatedAt: "2025-11-09T19:30:00.000Z",
    })),
    {
      id: "deleted",
      title: "In the trash",
      content: "",
      tags: [],
      createdAt: "2025-11-01T19:30:00.000Z",
      updatedAt: "2025-11-04T19:30:00.000Z",
      deletedAt: "2025-11-04T19:30:00.000Z",
    },
  ] as unknown as JournalEntry[],

  media: [
    { name: "1700000000000-F_to_1.jpg", length: 300_001 },
    { name: 'ä "quoted" 🌿.m4a', length: 70_000 },
    { name: "__proto__", length: 17 },
    { name: "empty.png", length: 0 },
  ],

  storedTexts: {
    qb_settings: JSON.stringify({ userName: 'Zoë "Z" Müller', fontSize: 14 }),
    qb_level: JSON.stringify({ totalXP: 1100, history: [{ id: "x", level: 2 }] }),
    qb_avatar_config: JSON.stringify(JSON.stringify({ hair: "curly", colour: "#a1b2c3" })),
    qb_avatar_unlocks: JSON.stringify([{ item_type: "accessory", item_id: "snowFox" }]),
    unlockedAchievements: '["first_entry"]',
    quillaby_clock_style: "flip",
  } as Record<string, string>,
};

/** Bytes without a pattern, the same for the same length. */
export function madeUpBytes(length: number): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(length);
  let state = length + 1;
  for (let i = 0; i < length; i++) {
    state = (Math.imul(state, 1_103_515_245) + 12_345) >>> 0;
    bytes[i] = state >>> 16;
  }
  return bytes;
}
