/*
 * Puts made-up entries into the journal, for pictures of full pages. storeEntries writes them as
 * JSON into the IndexedDB database that keeps the app's files, past the running app. The functions
 * that show them therefore reload the page, open the journal again and wait until it is no longer
 * busy. The evenings come from a generator with a fixed seed, so the same days are written and
 * missed in every run; only the dates move with today.
 */
import { openJournal } from "./openJournal.mjs";

/** Becomes the data of a photo, another each time, once it is in the page: so much text is slow to send there. */
export const MADE_UP_PHOTO = "made-up photo";

/** Puts entries straight into the journal's file, as they are: a real save would stamp them with today. */
export async function storeEntries(page, entries) {
  await page.evaluate(
    async ([given, photo]) => {
      // The function runs anew for each place where the word stands. Its 90,000 bytes become
      // 120,000 characters of base64, without padding, as the number divides by three.
      const text = given.replaceAll(photo, () => {
        const bytes = new Uint8Array(90_000);
        // getRandomValues refuses more than 65,536 bytes at once, hence two halves.
        for (let at = 0; at < bytes.length; at += 45_000)
          crypto.getRandomValues(bytes.subarray(at, at + 45_000));
        return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(""));
      });
      // The result is not needed. Opening without a version, as below, would create an empty
      // database if there were none, and the transaction would then fail for lack of its stores;
      // so the app reads its entries first.
      await window.api.db.getAllEntries();
      const database = await new Promise((resolve, reject) => {
        const request = indexedDB.open("quillaby-files");
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
      // One transaction for both stores, so that the text and its revision arrive together or not
      // at all.
      const transaction = database.transaction(["contents", "info"], "readwrite");
      transaction.objectStore("contents").put(text, "data/store/entries.json");
      transaction.objectStore("info").put({ revision: 1000 }, "data/store/entries.json");
      // The puts only count once the transaction is complete. Without this wait, the reload that
      // follows could come too early.
      await new Promise((resolve) => (transaction.oncomplete = resolve));
      // A connection left open would hold up anybody who wants to upgrade or delete the database.
      database.close();
    },
    [JSON.stringify(entries), MADE_UP_PHOTO],
  );
}

const EVENINGS = [
  ["First snow on the way home", "grateful", "It began while I was on the bridge."],
  ["Soup, and a long call", "happy", "Mum called, just because."],
  ["Lena's concert", "excited", "She looked for us in the dark and found us."],
  ["The train was late, good", "calm", "Twenty pages of my book, and nobody wanted anything."],
  ["A walk without a phone", "neutral", "The heron was there again."],
  ["Too much of everything", "tired", "Bed at nine. The best idea of the day."],
  ["Goodbye to the old garden", "sad", "The pear tree stays, they promised."],
];

/** Five months with gaps, a first long streak and one of twelve days that still runs. For pictures of full pages. */
export function madeUpEvenings() {
  // A small generator whose next number depends only on the last. Each call moves the seed on, so
  // one more or one fewer call changes all the days after it.
  let seed = 7;
  const random = () => (seed = (seed * 16_807) % 2_147_483_647) / 2_147_483_647;
  return Array.from({ length: 150 }, (_, day) => {
    // The power pulls the choice towards the front of the list: 0.5 becomes about 0.31, which
    // times seven gives evening 2 instead of 3.
    const [title, mood, text] = EVENINGS[Math.floor(random() ** 1.7 * EVENINGS.length)];
    // Days 0 to 11 are the streak that still runs, and day 12 is always missing, which ends it at
    // twelve. Days 51 to 81 are the long one. The rest are written with a chance of 45 percent,
    // and only for them is a second random number drawn.
    const isWritten = day < 12 || (day > 50 && day < 82) || (day > 12 && random() < 0.45);
    const evening = new Date();
    // setDate rolls back over the ends of months by itself, so day may be larger than today's
    // date.
    evening.setDate(evening.getDate() - day);
    const time = evening.toISOString();
    const entry = {
      id: `evening-${day}`,
      title,
      mood,
      content: `<p>${text}</p>`,
      createdAt: time,
      updatedAt: time,
    };
    return isWritten ? entry : null;
  }).filter(Boolean);
}

/** Opens the page anew with the made-up evenings on it. */
export async function showMadeUpEvenings(page) {
  await storeEntries(page, madeUpEvenings());
  await page.reload();
  await openJournal(page);
  await page.locator("main:not([aria-busy])").waitFor();
}

const FORM = {
  gratitude: [
    "The silence when the snow began. For a minute the whole street stood still.",
    "Mum called, just because",
    "Clean sheets",
  ],
  goodDeed: "Carried the neighbour's shopping up to the fourth floor",
  goodDay: "Ten minutes outside before the first mail",
  reflectionAnswer: "Grandfather, in his slippers, running beside the bicycle until the corner.",
  affirmation: "I may take my time.",
  learned: "Leeks want salt early",
  highlight: "The last bowl of soup was for me",
  optional1Answer: "",
  optional2Answer: "",
};

/** The made-up evenings, and two entries that use all that the journal page has. */
export async function showMadeUpEntries(page) {
  const media = await page.evaluate(async () => {
    const colors = [
      ["#64748b", "#f1f5f9"],
      ["#312e81", "#f59e0b"],
    ];
    // Promise.all keeps the order of the colours, whichever photo is saved first.
    return Promise.all(
      colors.map(async ([from, to], i) => {
        const canvas = new OffscreenCanvas(400, 300);
        const context = canvas.getContext("2d");
        const gradient = context.createLinearGradient(0, 0, 400, 300);
        gradient.addColorStop(0, from);
        gradient.addColorStop(1, to);
        context.fillStyle = gradient;
        context.fillRect(0, 0, 400, 300);
        // convertToBlob makes a PNG unless told otherwise, which fits the name and the type given
        // to save.
        const bytes = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
        const { path, mime } = await window.api.files.save(`snow-${i}.png`, bytes, "image/png");
        return { type: "image", path, name: `snow-${i}.png`, mime };
      }),
    );
  });
  const time = new Date().toISOString();
  const common = { title: "First snow on the way home", mood: "grateful", tags: ["winter"], media };
  const dates = { createdAt: time, updatedAt: time };
  // Both entries are of this moment and share title, mood, tags and photos; one is a filled-in
  // form, the other plain text with a place. slice(1) drops evening-0, as these two already stand
  // for today, and the streak goes on behind them.
  await storeEntries(page, [
    {
      id: "gratitude",
      ...common,
      ...dates,
      content: JSON.stringify({ __mode: "quillaby", data: FORM }),
      reflectionQuestionId: 4,
    },
    {
      id: "text",
      ...common,
      ...dates,
      content:
        "<p>It began while I was on the bridge. First one flake, then so many that the lamps looked like small moons. Nobody hurried any more.</p><p>I thought of the winter we built a cave behind the garage, and of how warm it was in there.</p>",
      locationName: "Old Bridge",
      latitude: 49.41,
      longitude: 8.71,
    },
    ...madeUpEvenings().slice(1),
  ]);
  await page.reload();
  await openJournal(page);
  await page.locator("main:not([aria-busy])").waitFor();
}
