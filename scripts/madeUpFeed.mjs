/*
 * Fills the journal with seventy days of made-up entries and opens the feed on them, as a list or
 * as the grid. The photos come first: they are painted in the page and saved through the app, and
 * the entries find them again by their two colours. storeEntries then puts the entries into the
 * journal's file behind the app's back. That is why the page is reloaded before the feed is
 * awaited.
 */
import { storeEntries } from "./madeUpJournal.mjs";
import { openJournal } from "./openJournal.mjs";

const free = (title, mood, text, more = {}) => ({ title, mood, content: `<p>${text}</p>`, ...more });
/**
 * The mode comes first and without spaces, as "__mode":"weekly", and madeUpEntries searches the
 * text for just that.
 */
const form = (mode, fields) => JSON.stringify({ __mode: mode, ...fields });

/** A few weeks with every kind of entry. `photo` names two colours of a made-up evening sky. */
const EVENINGS = [
  free(
    "First snow on the way home",
    "grateful",
    "It began while I was on the bridge. First one flake, then so many that the lamps looked like small moons. Nobody hurried any more.",
    {
      tags: ["winter", "home"],
      locationName: "Old Bridge",
      latitude: 50.09,
      longitude: 14.41,
      photo: ["#64748b", "#e2e8f0"],
    },
  ),
  {
    title: "Soup, and a long call",
    mood: "happy",
    content: form("quillaby", {
      data: {
        gratitude: ["The smell of leek and thyme", "Mum called, just because", "Clean sheets"],
        highlight: "The last bowl was for me",
      },
    }),
  },
  {
    title: "",
    content: form("weekly", {
      happinessRating: 8,
      highlights: "Two evenings without a screen, and Lena's concert.",
    }),
    tags: ["weekly-reflection"],
  },
  free("Lena's concert", "excited", "She looked for us in the dark, found us, and forgot to be nervous.", {
    tags: ["music", "friends"],
    locationName: "Town Hall",
    latitude: 48.14,
    longitude: 11.58,
    photo: ["#3b2667", "#f59e0b"],
  }),
  free("The train was late, good", "calm", "Twenty pages of my book, and nobody wanted anything."),
  free("A walk without a phone", "neutral", "The heron was there again.", { photo: ["#0f766e", "#fde68a"] }),
  free("Too much of everything", "tired", "Bed at nine. The best idea of the day."),
  free("Goodbye to the old garden", "sad", "The pear tree stays, they promised.", {
    photo: ["#166534", "#bbf7d0"],
  }),
  {
    title: "",
    content: form("monthly", {
      month: "",
      ratings: { family: 8, friends: 9, health: 6, work: 7, rest: 7 },
      notes: "More evenings like the ones with the soup.",
    }),
    tags: ["monthly-reflection"],
  },
  free("Sunday pancakes", "happy", "The first one always fails. The others make up for it.", {
    photo: ["#9a3412", "#fed7aa"],
  }),
];

const DAY_MS = 86_400_000;

/**
 * Takes the saved photos by their colours and counts days back from now, so the feed looks equally
 * fresh whenever the pictures are made.
 */
function madeUpEntries(photos) {
  const now = Date.now();
  const entry = (id, day, fields) => {
    const { photo, ...kept } = fields;
    const time = new Date(now - day * DAY_MS).toISOString();
    // join() gives "#64748b,#e2e8f0", the same key that savePhotos uses. The two must stay alike,
    // or the photo is not found.
    const media = photo ? [photos[photo.join()]] : [];
    const coverImage = photo ? `media:${media[0].path}` : null;
    // The order matters: the empty tags give way to those of the entry, while media, cover and
    // times are set last. The colours in photo are left out of what is stored.
    return { id, tags: [], ...kept, media, coverImage, createdAt: time, updatedAt: time };
  };
  // Weekly and monthly forms need a period that fits their day. Both get month and weekStart,
  // which replace the empty month in EVENINGS; weekStart is simply the entry's own day. Other
  // entries pass unchanged.
  const dated = (fields, day) => {
    const date = new Date(now - day * DAY_MS);
    const period = { month: date.toISOString().slice(0, 7), weekStart: date.toISOString().slice(0, 10) };
    return fields.content.includes('"__mode":"weekly"') || fields.content.includes('"__mode":"monthly"')
      ? { ...fields, content: JSON.stringify({ ...JSON.parse(fields.content), ...period }) }
      : fields;
  };
  const weeks = Array.from({ length: 70 }, (_, day) => {
    // The first ten days show EVENINGS in order. After that, steps of seven mix them: day 12 gives
    // 84 % 10 = 4, the late train. Seven and ten share no divisor, so ten days in a row still
    // touch all ten; a longer or shorter list needs other numbers here.
    const fields = EVENINGS[day < 10 ? day : (day * 7) % 10];
    // From day 11 on, every fourth day is a gap (11, 15, 19 and so on). Its null is filtered out
    // at the end.
    return day > 10 && day % 4 === 3 ? null : entry(`evening-${day}`, day, dated(fields, day));
  });
  // The same day one year ago, as a memory for today. Only createdAt is moved back.
  const lastYear = new Date(now);
  lastYear.setFullYear(lastYear.getFullYear() - 1);
  const memory = free(
    "Candles in the attic",
    "grateful",
    "The power was gone for an hour, and nobody missed it.",
  );
  // Written three days ago and deleted one day ago, so that the deletion comes after the writing.
  const deleted = { ...entry("deleted", 3, free("Shopping list", "", "Leek, thyme, candles.")) };
  return [
    ...weeks,
    { ...entry("last-year", 0, memory), createdAt: lastYear.toISOString() },
    { ...deleted, deletedAt: new Date(now - DAY_MS).toISOString() },
  ].filter(Boolean);
}

/** Evening skies over hills, kept as photos of the journal. */
const savePhotos = (page, skies) =>
  page.evaluate(async (all) => {
    const photos = {};
    for (const [above, below] of all) {
      const canvas = new OffscreenCanvas(900, 900);
      const context = canvas.getContext("2d");
      const sky = context.createLinearGradient(0, 0, 0, 700);
      sky.addColorStop(0, above);
      sky.addColorStop(1, below);
      context.fillStyle = sky;
      context.fillRect(0, 0, 900, 900);
      context.fillStyle = "#fff8";
      context.beginPath();
      // The angle of 7 is more than a full turn (about 6.28), so the circle closes.
      context.arc(620, 330, 80, 0, 7);
      context.fill();
      // Hills are circles whose centres lie below the picture. The first reaches up to 1050 - 520
      // = 530, the second to 590, so only their tops can be seen.
      for (const [x, y, size, shade] of [
        [200, 1050, 520, "#0004"],
        [760, 1150, 560, "#0006"],
      ]) {
        context.fillStyle = shade;
        context.beginPath();
        context.arc(x, y, size, 0, 7);
        context.fill();
      }
      const blob = await canvas.convertToBlob({ type: "image/jpeg" });
      const name = "evening.jpg";
      const { path, mime } = await window.api.files.save(
        name,
        new Uint8Array(await blob.arrayBuffer()),
        blob.type,
      );
      photos[`${above},${below}`] = { type: "image", path, name, mime };
    }
    return photos;
  }, skies);

/** Opens the feed of a lively journal, as a list or as the grid. */
export async function showMadeUpFeed(page, view) {
  // Entries without a photo add nothing to the list, so five skies are painted. The entries need
  // the paths that come back, so this has to be finished first.
  const photos = await savePhotos(
    page,
    EVENINGS.flatMap(({ photo }) => (photo ? [photo] : [])),
  );
  await storeEntries(page, madeUpEntries(photos));
  await page.evaluate((mode) => localStorage.setItem("feed_view_mode", mode), view);
  await page.reload();
  await openJournal(page);
  await page.getByRole("heading", { name: "Feed" }).waitFor();
  // The fifth image, as nth counts from 0: the grid is ready for its picture only when several
  // photos have appeared.
  if (view === "compact") await page.locator("main img").nth(4).waitFor();
  await page.waitForTimeout(700);
}
