import { expect, test } from "vitest";
import { greetingFor, houseBlessing, particleKindFor, skyFor } from "./greeting";

test.each([
  ["2026-12-24T20:00", "splash.merrychristmas", "snow"],
  ["2026-12-31T23:30", "splash.happynewyear", "dots"],
  ["2026-01-01T00:30", "splash.happynewyear", "dots"],
  ["2026-01-06T08:00", "splash.epiphany", "stars"],
  ["2028-02-29T23:30", "splash.leapday", "dots"],
  ["2026-05-04T02:59", "splash.nightGoodNight", "dots"],
  ["2026-05-04T03:00", "splash.goodMorning", "dots"],
  ["2026-05-04T11:00", "splash.niceToSeeYou", "dots"],
  ["2026-05-04T17:00", "splash.goodEvening", "dots"],
  ["2026-05-04T23:00", "splash.nightGoodNight", "dots"],
])("at %s: %s and %s", (moment, greeting, particles) => {
  const now = new Date(moment);
  expect(greetingFor(now, () => 0.99)).toBe(greeting);
  expect(particleKindFor(now)).toBe(particles);
});

test("on Epiphany the doors are blessed and the dark sky is a night sky all day", () => {
  const noon = new Date("2026-01-06T12:00");
  expect(houseBlessing(noon)).toBe("20✦C+M+B+26");
  expect(skyFor(noon, false)).toBe(skyFor(new Date("2026-01-06T20:00"), false));
  expect(skyFor(noon, true)).toBe(skyFor(new Date("2026-01-07T12:00"), true));
});
