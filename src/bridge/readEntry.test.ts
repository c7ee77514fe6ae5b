import { expect, test } from "vitest";
import { parseEntryContent } from "#/journal/entryContent";
import { madeUpJournal } from "../../tests/madeUpJournal";
import fc from "../../tests/random";
import { readEntries, readEntry } from "./readEntry";

const time = "2025-01-01T10:00:00.000Z";
const sound = { id: "a", title: "A", content: "<p>x</p>", createdAt: time, updatedAt: time };
const song = { id: "1", name: "Song", duration: 1000 };
const photo = { type: "image", path: "media/a.jpg", name: "a.jpg", mime: "image/jpeg" };

test("a sound record is the record itself", () => {
  for (const entry of madeUpJournal.entries) expect(readEntry(entry)).toBe(entry);
});

test.each([
  [{ latitude: "49°", longitude: 8 }, {}],
  [{ latitude: 49, longitude: 1e300 }, {}],
  [{ locationName: { de: "Köln" }, country: 7, mood: ["calm"] }, {}],
  [{ distanceFromHome: -1, coverImage: 3, reflectionQuestionId: "4" }, {}],
  [
    { spotifyTrack: { ...song, artists: "Zoë", uri: "x:1" }, soundcloudTrack: "x" },
    { spotifyTrack: { ...song, uri: "x:1" } },
  ],
  [{ soundcloudTrack: { ...song, artist: { name: "Zoë" }, image: 3 } }, { soundcloudTrack: song }],
  [{ kestruneSnapshot: { fastedHours: 16 }, youtubeMusicTrack: { id: "1" } }, {}],
  [
    { media: [null, photo, { type: "image" }], tags: ["x", 3, null] },
    { media: [photo], tags: ["x"] },
  ],
  [
    {
      media: [
        { type: "audio", path: "media/a.m4a" },
        { ...photo, mime: 7 },
      ],
    },
    {
      media: [
        { type: "audio", path: "media/a.m4a", name: "", mime: "" },
        { ...photo, mime: "" },
      ],
    },
  ],
  [{ media: "none", tags: null }, {}],
  [
    { title: 12, content: { __mode: "weekly" } },
    { title: "", content: '{"__mode":"weekly"}' },
  ],
  [{ id: 5, createdAt: "long ago" }, { id: "5" }],
  [{ updatedAt: 1e300, unknown: { stays: true } }, { unknown: { stays: true } }],
])("%j is read as nothing where it can't be read", (given, expected) => {
  expect(readEntry({ ...sound, ...given })).toEqual({ ...sound, ...expected });
});

test("what is no record is no entry", () => {
  expect(readEntries([null, "text", [], sound])).toEqual([sound]);
});

test("any record is read without an error, and what was read is sound", () => {
  const song = fc.record({
    id: fc.string(),
    name: fc.string(),
    artists: fc.jsonValue(),
    image: fc.jsonValue(),
  });
  const fields = [
    "id",
    "title",
    "content",
    "tags",
    "media",
    "latitude",
    "createdAt",
    "updatedAt",
    "deletedAt",
  ];
  const entries = fc.record({
    ...Object.fromEntries(fields.map((field) => [field, fc.jsonValue()])),
    spotifyTrack: fc.oneof(song, fc.jsonValue()),
  });
  fc.assert(
    fc.property(entries, (stored) => {
      const entry = readEntry(stored);
      parseEntryContent(entry?.content);
      const again = structuredClone(entry);
      expect(readEntry(again)).toBe(again);
    }),
  );
});
