/** The pictures of the boards, with made-up people on them, and of the news about versions. */
export const NEWS_PAGES = [
  { name: "board-join", path: "/#/achievements", prepare: (page) => openBoards(page, "Next") },
  { name: "board-global", path: "/", prepare: (page) => showBoard(page, "Global") },
  { name: "board-season", path: "/", prepare: (page) => showBoard(page, "Season") },
  {
    name: "news-versions",
    path: "/#/about",
    prepare: async (page) => {
      await page.getByRole("button", { name: "What's new" }).click();
      await page.getByRole("dialog").getByRole("switch").waitFor();
    },
  },
  {
    name: "news-issues",
    path: "/#/about",
    prepare: async (page) => {
      await page.getByRole("button", { name: "Known Issues" }).click();
      await page.getByRole("dialog").getByRole("listitem").first().waitFor();
    },
  },
];

/**
 * In the order of their points, best first; showBoard works these out from the place in this list.
 */
const PEOPLE = [
  ["Mira_Lind", "DE"],
  ["quiet-evening", "GB"],
  ["Tomasz", "PL"],
  ["PaperBoat", "DE"],
  ["noor", "NL"],
];

/**
 * The button tells which state of the tab is awaited: "Next" for board-join, which registers
 * nobody, and "Refresh" once showBoard has registered this device.
 */
async function openBoards(page, button) {
  await page.getByRole("tab", { name: "Leaderboard" }).click();
  await page.getByRole("button", { name: button }).waitFor();
}

/** This device and some made-up people join; on a second visit they are there already. */
async function showBoard(page, board) {
  await page.evaluate(async (people) => {
    const post = (path, body) =>
      fetch(path, {
        method: "POST",
        headers: { "Content-Type": "application/json" },
        body: JSON.stringify(body),
      }).then((answer) => answer.json());
    const { season } = await (await fetch("/seasons/active")).json();
    // Joining comes before the XP, and both use the id that the registration has returned.
    const takePart = async (user_id, xp_amount) => {
      await post("/seasons/opt-in", { user_id, season_id: season.id });
      await post("/seasons/add-xp", { user_id, xp_amount });
    };
    for (const [i, [username, country]] of people.entries()) {
      // Points fall with the place: Mira_Lind (i = 0) has 9400 XP and 640 points, noor (i = 4) has
      // 2480 and 280. This device, with 3200 XP, falls between PaperBoat (4210) and noor.
      const points = { xp: 9400 - i * 1730, achievement_points: 640 - i * 90 };
      const { id } = await post("/register", { username, country, ...points, device_hash: username });
      // An answer without an id means no season XP, so somebody who is there already does not get
      // it twice. The amounts go from 900 down to 300; this device's 520 lies between the third
      // person and the fourth.
      if (id) await takePart(id, 900 - i * 150);
    }
    const { leaderboard } = window.api;
    const username = await leaderboard.suggestUsername();
    const own = await leaderboard.register({ username, country: "DE", xp: 3200, achievement_points: 210 });
    if (own.success) await takePart(own.id, 520);
    // Goes to the page only after all the requests have been answered, so the boards are not
    // opened half filled.
    location.hash = "#/achievements";
  }, PEOPLE);
  await openBoards(page, "Refresh");
  await page.getByRole("tab", { name: board }).click();
  await page.getByRole("listitem").first().waitFor();
  await page.waitForTimeout(600);
}
