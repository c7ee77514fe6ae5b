import type { ComponentType } from "react";
import { SoundCloudIcon, SpotifyIcon, YouTubeIcon } from "#/settings/icons";
import type { LinkedTrack } from "../linkedTrack";
import { formatMinutesSeconds } from "../player/times";

export type MusicServiceId = "spotify" | "soundcloud" | "youtubeMusic";

/** How the songs of a service look and read. */
export interface SongLook {
  Icon: ComponentType<{ className?: string }>;
  /** The service's colour, for glyphs and for what is chosen. */
  ink: string;
  tint: string;
  picture: (track: LinkedTrack) => string | null | undefined;
  pictureText: (track: LinkedTrack) => string;
  /** Who plays it. */
  artists: (track: LinkedTrack) => string;
  /** In lists, where there is room for more. */
  details: (track: LinkedTrack) => string;
}

const nameOf = (track: LinkedTrack) => track.name;
const artistOf = (track: LinkedTrack) => track.artist ?? "";
const artistsOf = (track: LinkedTrack) => (track.artists ?? []).join(", ");

export const SONG_LOOKS: Record<MusicServiceId, SongLook> = {
  spotify: {
    Icon: SpotifyIcon,
    ink: "text-green-400",
    tint: "bg-green-500/15",
    picture: (track) => track.albumArt,
    pictureText: (track) => track.album ?? track.name,
    artists: artistsOf,
    details: (track) => `${artistsOf(track)} • ${track.album ?? ""}`,
  },
  soundcloud: {
    Icon: SoundCloudIcon,
    ink: "text-orange-400",
    tint: "bg-orange-500/15",
    picture: (track) => track.image,
    pictureText: nameOf,
    artists: artistOf,
    details: artistOf,
  },
  youtubeMusic: {
    Icon: YouTubeIcon,
    ink: "text-red-400",
    tint: "bg-red-500/15",
    picture: (track) => track.imageSmall || track.image,
    pictureText: nameOf,
    artists: artistOf,
    details: artistOf,
  },
};

/** 308000 ms is "5:08". */
export const formatSongLength = (ms: number): string => formatMinutesSeconds(Math.floor(ms / 1000));
