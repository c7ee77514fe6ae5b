import type { LinkedTrack } from "#/content/linkedTrack";
import { SoundCloudTrackCard, SpotifyTrackCard, YouTubeMusicTrackCard } from "#/content/music/cards";
import { useSoundCloud, useSpotify, useYouTubeMusic } from "#/content/music/context";
import { type MusicServiceId, SONG_LOOKS } from "#/content/music/songLook";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { type SettingName, settingOf } from "#/settings/defaults";
import { useJournalPage } from "../context";

/** Stands in for a real song while the settings ask for a demonstration. No entry ever stores it. */
const DEMO_SPOTIFY_TRACK: LinkedTrack = {
  id: "4dEmoSnowOnTheBridge01",
  name: "Snow on the Old Bridge",
  artists: ["The Quiet Evenings"],
  album: "Lamplight",
  albumArt:
    "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 8 8'%3E%3Crect width='8' height='8' fill='%23312e81'/%3E%3Ccircle cx='4' cy='4' r='2' fill='%23f59e0b'/%3E%3C/svg%3E",
  externalUrl: "https://open.spotify.com/track/4dEmoSnowOnTheBridge01",
  previewUrl: null,
  duration: 308_000,
};

const TRACK = { de: "Track", en: "Track", es: "Pista", fr: "Titre", it: "Brano" };
const SONG = { de: "Song", en: "Song", es: "Canción", fr: "Chanson", it: "Canzone" };

/** The entry's one song, or the ways to add it. */
export function SongRow() {
  const { lang } = useLanguage();
  const page = useJournalPage();
  const { change, show, spotifyTrack, soundcloudTrack, youtubeMusicTrack } = page;
  const isOn = (name: SettingName) => settingOf(page.pageSettings, name);
  const [spotifyEnabled, spotifyDemoMode] = [isOn("spotifyEnabled"), isOn("spotifyDemoMode")];
  const isConnected = {
    spotify: useSpotify().status.connected,
    soundcloud: useSoundCloud().status.connected,
    youtubeMusic: useYouTubeMusic().status.connected,
  };
  const isWritable = !page.gratitudeLocked && !page.freeTextLocked;
  const canAdd = isWritable && !spotifyTrack && !soundcloudTrack && !youtubeMusicTrack;
  const shownSpotifyTrack = spotifyTrack ?? (spotifyDemoMode && spotifyEnabled ? DEMO_SPOTIFY_TRACK : null);

  return (
    <>
      {canAdd && isConnected.spotify && spotifyEnabled && !spotifyDemoMode && (
        <SongButton service="spotify" onClick={() => show({ spotifyPickerOpen: true })}>
          {pick(lang, SONG)}
        </SongButton>
      )}
      {canAdd && isConnected.soundcloud && isOn("soundcloudEnabled") && (
        <SongButton service="soundcloud" onClick={() => show({ soundcloudPickerOpen: true })}>
          {pick(lang, TRACK)}
        </SongButton>
      )}
      {canAdd && isConnected.youtubeMusic && isOn("youtubeMusicEnabled") && (
        <SongButton service="youtubeMusic" onClick={() => show({ youtubeMusicPickerOpen: true })}>
          {pick(lang, SONG)}
        </SongButton>
      )}
      {shownSpotifyTrack && (
        <SpotifyTrackCard
          compact
          track={shownSpotifyTrack}
          showRemove={isWritable && !spotifyDemoMode}
          onRemove={() => change({ spotifyTrack: null })}
        />
      )}
      {soundcloudTrack && (
        <SoundCloudTrackCard
          compact
          track={soundcloudTrack}
          showRemove={isWritable}
          onRemove={() => change({ soundcloudTrack: null })}
        />
      )}
      {youtubeMusicTrack && (
        <YouTubeMusicTrackCard
          compact
          track={youtubeMusicTrack}
          showRemove={isWritable}
          onRemove={() => change({ youtubeMusicTrack: null })}
        />
      )}
    </>
  );
}

interface SongButtonProps {
  service: MusicServiceId;
  onClick: () => void;
  children: string;
}

const SERVICE_NAMES = { spotify: "Spotify", soundcloud: "SoundCloud", youtubeMusic: "YouTube Music" };

function SongButton({ service, onClick, children }: SongButtonProps) {
  const { Icon, ink } = SONG_LOOKS[service];
  return (
    <button
      type="button"
      aria-label={`${children} (${SERVICE_NAMES[service]})`}
      onClick={onClick}
      className="inline-flex h-11 items-center gap-2 rounded-full border border-line px-3.5 text-label text-text-secondary transition duration-150 hover:bg-accent-muted hover:text-text-primary"
    >
      <Icon className={`size-4 ${ink}`} />
      {children}
    </button>
  );
}
