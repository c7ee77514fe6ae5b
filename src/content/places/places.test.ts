import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { JournalEntry } from "#/journal/entry";
import { countryFromPlace, haversineDistanceKm, isSameCountry } from "./distance";
import { entryPlaceDistance } from "./entryPlaceDistance";

const at = (latitude: number, longitude: number) => ({ latitude, longitude });

test.each([
  [at(52.52, 13.405), at(52.52, 13.405), 0],
  [at(52.52, 13.405), at(48.8566, 2.3522), 877.5],
  [at(0, 0), at(0, 1), 111.2],
])("from %o to %o it is %d km", (a, b, km) => expect(haversineDistanceKm(a, b)).toBe(km));

test("countries are the last part of an address", () => {
  expect(["Berlin, Germany", "Paris", "Berlin, ", "", null].map(countryFromPlace)).toEqual([
    "Germany",
    "Paris",
    "",
    "",
    "",
  ]);
  expect(isSameCountry("Munich, Bavaria, Germany", "germany")).toBe(true);
  expect(isSameCountry("Berlin, Germany", "")).toBe(false);
});

const home = { name: "Berlin", displayName: "Berlin, Deutschland", ...at(52.52, 13.405) };
const munich = {
  name: "Marienplatz",
  displayName: "Marienplatz, München, Deutschland",
  ...at(48.137, 11.575),
};
const paris = { name: "Paris", displayName: "Paris, France", ...at(48.8566, 2.3522) };
const entry = (id: string, place: object, createdAt: string): JournalEntry => ({
  id,
  title: "",
  content: "",
  createdAt,
  updatedAt: createdAt,
  ...place,
});
const brussels = entry("b", at(50.85, 4.35), "2025-06-02T10:00:00.000Z");
const older = entry("o", at(40.4, -3.7), "2025-06-01T10:00:00.000Z");

test("distances: from home, abroad from the last place, and never changed for a place that stays", () => {
  expect(entryPlaceDistance(null, home, [])).toEqual({});
  expect(entryPlaceDistance(munich, null, [])).toEqual({ country: "Deutschland" });
  expect(entryPlaceDistance(munich, home, [brussels])).toEqual({
    country: "Deutschland",
    distanceFromHome: haversineDistanceKm(home, munich),
  });
  expect(entryPlaceDistance(paris, home, [older, brussels]).distanceFromHome).toBe(
    haversineDistanceKm(at(50.85, 4.35), paris),
  );
  expect(entryPlaceDistance(paris, home, [brussels], brussels).distanceFromHome).toBe(
    haversineDistanceKm(home, paris),
  );

  // A stored entry knows only the short name of its place.
  const reopened = { name: "Marienplatz, München", displayName: "", ...at(48.137, 11.575) };
  const stored = { id: "s", locationName: reopened.name, country: "Deutschland", ...at(48.137, 11.575) };
  expect(entryPlaceDistance(reopened, home, [], { ...stored, distanceFromHome: 7 })).toEqual({
    country: "Deutschland",
    distanceFromHome: 7,
  });
  expect(entryPlaceDistance(reopened, home, [], stored)).toEqual({
    country: "Deutschland",
    distanceFromHome: haversineDistanceKm(home, munich),
  });
});

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, "error").mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test("a search is spaced, remembered whatever its case, and never fails", async () => {
  const bridge = { display_name: "Alte Brücke, Heidelberg, Deutschland", lat: "49.41", lon: "8.71" };
  // No map can show the others.
  const unreadable = [
    { lat: "north" },
    { lon: undefined },
    { lat: "120" },
    { name: 5 },
    { display_name: {} },
  ];
  const ask = vi.fn(async (_address: string) =>
    Response.json([null, ...unreadable.map((part) => ({ ...bridge, ...part })), bridge]),
  );
  vi.stubGlobal("fetch", ask);
  vi.resetModules();
  const { searchPlaces } = await import("./placeSearch");

  expect(await searchPlaces(" ab ")).toEqual([]);
  const first = await searchPlaces("Alte Brücke");
  expect(first).toEqual([
    {
      name: "Alte Brücke",
      displayName: "Alte Brücke, Heidelberg, Deutschland",
      latitude: 49.41,
      longitude: 8.71,
    },
  ]);
  expect(await searchPlaces("ALTE BRÜCKE")).toBe(first);
  expect(ask).toHaveBeenCalledTimes(1);

  ask.mockResolvedValueOnce(new Response("busy", { status: 503 }));
  const failing = searchPlaces("nowhere");
  await vi.advanceTimersByTimeAsync(500);
  expect(ask).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(600);
  expect(await failing).toEqual([]);
  const again = searchPlaces("nowhere");
  await vi.advanceTimersByTimeAsync(1100);
  expect(await again).toHaveLength(1);
});
