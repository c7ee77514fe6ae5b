import { useState } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { openOutside } from "#/platform/openOutside";
import { useSoundCloud, useSpotify, useYouTubeMusic } from "./context";
import { SongCard, type SongCardProps } from "./SongCard";
import { PREVIEW_TEXTS } from "./previewTexts";
import { formatSongLength } from "./songLook";
import { usePreview } from "./usePreview";
import { EmbeddedVideo } from "./EmbeddedVideo";

const SPOTIFY_TEXTS = {
  de: {
    open: "In Spotify öffnen",
    remove: "Entfernen",
    noPreview: "Keine Vorschau: Ein Klick öffnet Spotify",
  },
  en: {
    open: "Open in Spotify",
    remove: "Remove",
    noPreview: "No preview available - click to open in Spotify",
  },
  es: { open: "Abrir en Spotify", remove: "Quitar", noPreview: "Sin avance: haz clic para abrir Spotify" },
  fr: {
    open: "Ouvrir dans Spotify",
    remove: "Retirer",
    noPreview: "Pas d'extrait : clique pour ouvrir Spotify",
  },
  it: {
    open: "Apri in Spotify",
    remove: "Rimuovi",
    noPreview: "Nessuna anteprima: fai clic per aprire Spotify",
  },
};

export function SpotifyTrackCard(props: SongCardProps) {
  const { track, compact } = props;
  const { lang } = useLanguage();
  const texts = pick(lang, SPOTIFY_TEXTS);
  const preview = pick(lang, PREVIEW_TEXTS);
  const { openInSpotify } = useSpotify();
  const { playingId, progress, play, pause } = usePreview();
  const isPlaying = playingId !== null;
  const open = () => openInSpotify(track.id);
  return (
    <SongCard
      {...props}
      service="spotify"
      isPlaying={isPlaying}
      progress={progress}
      onPlay={() => {
        if (isPlaying) pause();
        else if (track.previewUrl) play(track.id, () => track.previewUrl).catch(pause);
        else open();
      }}
      playsOnPicture={!compact || Boolean(track.previewUrl)}
      onOpen={open}
      labels={{
        play: track.previewUrl ? preview.play : texts.open,
        pause: preview.pause,
        open: texts.open,
        remove: texts.remove,
      }}
      details={`${track.album ?? ""} • ${formatSongLength(track.duration)}`}
      note={track.previewUrl ? undefined : texts.noPreview}
    />
  );
}

const SOUNDCLOUD_TEXTS = {
  de: { open: "In SoundCloud öffnen", remove: "Entfernen" },
  en: { open: "Open in SoundCloud", remove: "Remove" },
  es: { open: "Abrir en SoundCloud", remove: "Quitar" },
  fr: { open: "Ouvrir dans SoundCloud", remove: "Retirer" },
  it: { open: "Apri in SoundCloud", remove: "Rimuovi" },
};

export function SoundCloudTrackCard(props: SongCardProps) {
  const { track } = props;
  const { lang } = useLanguage();
  const { getStreamUrl } = useSoundCloud();
  const { playingId, progress, play, pause, release } = usePreview();
  const isPlaying = playingId !== null;
  const open = () => openOutside(track.soundcloudUrl);
  const listen = async () => {
    try {
      if (!(await play(track.id, () => getStreamUrl(track.id)))) open();
    } catch (error) {
      console.error("Failed to play", error);
      release();
      open();
    }
  };
  return (
    <SongCard
      {...props}
      service="soundcloud"
      isPlaying={isPlaying}
      progress={progress}
      onPlay={() => (isPlaying ? pause() : void listen())}
      onOpen={open}
      labels={{ ...pick(lang, PREVIEW_TEXTS), ...pick(lang, SOUNDCLOUD_TEXTS) }}
    />
  );
}

const YOUTUBE_TEXTS = {
  de: {
    play: "Abspielen",
    pause: "Pause",
    stop: "Stopp",
    open: "In YouTube Music öffnen",
    remove: "Entfernen",
    playInApp: "In YouTube Music abspielen",
  },
  en: {
    play: "Play",
    pause: "Pause",
    stop: "Stop",
    open: "Open in YouTube Music",
    remove: "Remove",
    playInApp: "Play in YouTube Music",
  },
  es: {
    play: "Reproducir",
    pause: "Pausa",
    stop: "Parar",
    open: "Abrir en YouTube Music",
    remove: "Quitar",
    playInApp: "Reproducir en YouTube Music",
  },
  fr: {
    play: "Lire",
    pause: "Pause",
    stop: "Arrêter",
    open: "Ouvrir dans YouTube Music",
    remove: "Retirer",
    playInApp: "Lire dans YouTube Music",
  },
  it: {
    play: "Riproduci",
    pause: "Pausa",
    stop: "Ferma",
    open: "Apri in YouTube Music",
    remove: "Rimuovi",
    playInApp: "Riproduci in YouTube Music",
  },
};

export function YouTubeMusicTrackCard(props: SongCardProps) {
  const { track, compact } = props;
  const texts = pick(useLanguage().lang, YOUTUBE_TEXTS);
  const { openInApp } = useYouTubeMusic();
  const [player, setPlayer] = useState<"hidden" | "playing" | "paused">("hidden");
  const open = () => openInApp(track.id);
  if (!compact) {
    return (
      <SongCard
        {...props}
        service="youtubeMusic"
        isPlaying={false}
        onPlay={open}
        onOpen={open}
        labels={{ ...texts, play: texts.playInApp }}
        note="YouTube Music"
      />
    );
  }
  return (
    <>
      <SongCard
        {...props}
        service="youtubeMusic"
        isPlaying={player === "playing"}
        onPlay={() => setPlayer(player === "playing" ? "paused" : "playing")}
        playsOnPicture={false}
        onStop={player === "hidden" ? undefined : () => setPlayer("hidden")}
        onOpen={open}
        labels={texts}
      />
      {player !== "hidden" && (
        // A line of its own, below the tags and the place.
        <div className="order-last basis-full">
          <EmbeddedVideo track={track} isPlaying={player === "playing"} />
        </div>
      )}
    </>
  );
}
