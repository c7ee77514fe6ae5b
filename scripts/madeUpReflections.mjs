const rate = (scores) =>
  Object.fromEntries(
    scores
      .split(", ")
      .map((score) => score.split(" "))
      .map(([area, n]) => [area, Number(n)]),
  );

const REFLECTIONS = [
  {
    id: "week",
    content: {
      __mode: "weekly",
      week: "2026-W51",
      weekStart: "2026-12-13",
      highlights: "First snow, and nobody hurried.\nLena's concert: she found us in the dark.",
      happinessRating: 8,
      happinessReason: "Mum called, just because. I laughed more than I complained.",
      planWork: "Leave at five on three days",
      planPrivate: "Bake with the children",
      lookingForwardTo: "The fire on Thursday, and the long table.",
      prevReview: { work: false, private: true },
    },
  },
  {
    id: "week-before",
    content: {
      __mode: "weekly",
      week: "2026-W50",
      weekStart: "2026-12-06",
      happinessRating: 6,
      planWork: "Answer no mail after dinner",
      planPrivate: "A walk without a phone",
    },
  },
  {
    id: "month",
    content: {
      __mode: "monthly",
      month: "2026-12",
      ratings: rate(
        "overallMood 8, gratitude 10, mindfulness 6, family 9, friends 5, partnership 8, fun 7, calmness 4, selfCare 3, nutrition 6, exercise 2, goingOut 7, health 8, work 5, thoughts 7",
      ),
      notes: "A loud month with quiet evenings. The pear tree stays.",
    },
  },
  {
    id: "month-before",
    content: {
      __mode: "monthly",
      month: "2026-11",
      ratings: rate("overallMood 6, gratitude 9, mindfulness 6, family 7, calmness 6, exercise 4, work 4"),
    },
  },
];

/** Fills in two weeks and two months, and opens one of them. */
export async function showMadeUpReflections(page, path) {
  await page.evaluate(
    async ({ reflections, path }) => {
      for (const { id, content } of reflections) {
        if (await window.api.db.getEntry(id)) continue;
        const createdAt = `${content.weekStart ?? `${content.month}-28`}T00:00:00.000Z`;
        await window.api.db.createEntry({ id, title: id, content: JSON.stringify(content), createdAt });
      }
      window.dispatchEvent(new CustomEvent("quillaby:entries-synced"));
      location.hash = path;
    },
    { reflections: REFLECTIONS, path },
  );
  await page.locator("main h1").waitFor();
  await page.waitForTimeout(500);
}
