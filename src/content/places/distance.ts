import type { PlaceRecord } from "../place";

export type Position = Pick<PlaceRecord, "latitude" | "longitude">;

const EARTH_RADIUS_KM = 6371;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** The way along the earth's surface, with one decimal. */
export function haversineDistanceKm(a: Position, b: Position): number {
  const half = (angle: number) => Math.sin(radians(angle) / 2) ** 2;
  const h =
    half(b.latitude - a.latitude) +
    Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude)) * half(b.longitude - a.longitude);
  const km = EARTH_RADIUS_KM * 2 * Math.atan2(Math.sqrt(h), Math.sqrt(1 - h));
  return Math.round(km * 10) / 10;
}

/** The last part of an address text. */
export const countryFromPlace = (text: string | null | undefined): string =>
  (text ?? "").split(",").at(-1)?.trim() ?? "";

export function isSameCountry(a: string | null | undefined, b: string | null | undefined): boolean {
  const country = countryFromPlace(a).toLowerCase();
  return country !== "" && country === countryFromPlace(b).toLowerCase();
}

/** Latitude or longitude 0 counts as no place. */
export const isLocated = <T extends Partial<Position>>(entry: T): entry is T & Position =>
  Boolean(entry.latitude && entry.longitude);
