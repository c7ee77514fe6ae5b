/** A song as a music service's client hands it over; entries keep it whole. */
export interface LinkedTrack {
  id: string;
  name: string;
  artists: string[];
  album: string;
  albumId?: string;
  albumArt: string | null;
  imageSmall?: string | null;
  /** Milliseconds. */
  duration: number;
  previewUrl?: string | null;
  externalUrl?: string;
  uri?: string;
}
