/** A song as a music service's client hands it over; entries keep it whole. Each service fills its own fields. */
export interface LinkedTrack {
  id: string;
  name: string;
  /** Milliseconds. */
  duration: number;

  // Spotify
  artists?: string[];
  album?: string;
  albumId?: string;
  albumArt?: string | null;
  previewUrl?: string | null;
  externalUrl?: string;
  uri?: string;

  // SoundCloud and YouTube Music
  artist?: string;
  image?: string | null;
  imageSmall?: string | null;
  /** The song's page at SoundCloud. */
  soundcloudUrl?: string;
}
