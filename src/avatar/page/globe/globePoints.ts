/** An entry that was written somewhere. */
export interface GlobeEntry {
  id: string;
  title: string;
  locationName: string;
  /** Degrees */
  latitude: number;
  longitude: number;
  createdAt: string;
  /** Its first picture, which the globe shows if it is a web address. */
  imageUrl?: string;
}

export interface GlobePoint {
  lat: number;
  lng: number;
  color: string;
  entry: GlobeEntry;
}

/** Closer together, one point would cover the other. */
const SHARED_DEGREES = 0.1;

/** One point for each place, that of its newest entry. The entries come newest first. */
export function globePoints(entries: readonly GlobeEntry[]): GlobePoint[] {
  const points: GlobePoint[] = [];
  for (const entry of entries) {
    const { latitude: lat, longitude: lng } = entry;
    const isShared = points.some(
      (point) => Math.abs(point.lat - lat) <= SHARED_DEGREES && Math.abs(point.lng - lng) <= SHARED_DEGREES,
    );
    if (!isShared) points.push({ lat, lng, color: "#fbbf24", entry });
  }
  return points;
}
