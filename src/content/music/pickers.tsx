import { Disc3, ExternalLink, Pause, Play } from "lucide-react";
import { useCallback, useEffect, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { openOutside } from "#/platform/openOutside";
import type { LinkedTrack } from "../linkedTrack";
import { useSoundCloud, useSpotify, useYouTubeMusic } from "./context";
import { SongPicker, type SongPickerProps } from "./SongPicker";
import { PREVIEW_TEXTS } from "./previewTexts";
import { usePreview } from "./usePreview";

const ICON = "size-5";

/** Lets a running preview fall silent when the picker closes. */
function useQuietWhenClosed(isOpen: boolean, release: () => void) {
  useEffect(() => {
    if (!isOpen) release();
  }, [isOpen, release]);
}

const SPOTIFY_TEXTS = {
  de: {
    title: "Song hinzufügen",
    subtitle: "Verknüpfe einen Song mit diesem Eintrag",
    placeholder: "Songs, Künstler, Alben suchen...",
    noResults: "Keine Songs gefunden",
    hint: "Suche nach einem Song für deinen Eintrag",
    remove: "Song entfernen",
    searchTab: "Suche",
    savedTab: "Gespeichert",
    noSaved: "Keine gespeicherten Songs gefunden",
    playingTab: "Läuft gerade",
    nothingPlaying: "Gerade läuft nichts",
    refresh: "Aktualisieren",
    open: "In Spotify öffnen",
  },
  en: {
    title: "Add Song",
    subtitle: "Link a song to this entry",
    placeholder: "Search songs, artists, albums...",
    noResults: "No songs found",
    hint: "Search for a song to add to your entry",
    remove: "Remove Song",
    searchTab: "Search",
    savedTab: "Saved",
    noSaved: "No saved songs found",
    playingTab: "Now Playing",
    nothingPlaying: "Nothing playing right now",
    refresh: "Refresh",
    open: "Open in Spotify",
  },
  es: {
    title: "Añadir canción",
    subtitle: "Vincula una canción a esta entrada",
    placeholder: "Buscar canciones, artistas, álbumes...",
    noResults: "No se encontraron canciones",
    hint: "Busca una canción para tu entrada",
    remove: "Quitar canción",
    searchTab: "Buscar",
    savedTab: "Guardadas",
    noSaved: "No hay canciones guardadas",
    playingTab: "Sonando",
    nothingPlaying: "Ahora no suena nada",
    refresh: "Actualizar",
    open: "Abrir en Spotify",
  },
  fr: {
    title: "Ajouter une chanson",
    subtitle: "Associe une chanson à cette entrée",
    placeholder: "Chercher chansons, artistes, albums...",
    noResults: "Aucune chanson trouvée",
    hint: "Cherche une chanson pour ton entrée",
    remove: "Retirer la chanson",
    searchTab: "Recherche",
    savedTab: "Favoris",
    noSaved: "Aucune chanson enregistrée",
    playingTab: "En cours",
    nothingPlaying: "Rien n'est en cours d'écoute",
    refresh: "Actualiser",
    open: "Ouvrir dans Spotify",
  },
  it: {
    title: "Aggiungi canzone",
    subtitle: "Collega una canzone a questa pagina",
    placeholder: "Cerca canzoni, artisti, album...",
    noResults: "Nessuna canzone trovata",
    hint: "Cerca una canzone per la tua pagina",
    remove: "Rimuovi canzone",
    searchTab: "Cerca",
    savedTab: "Salvate",
    noSaved: "Nessuna canzone salvata",
    playingTab: "In ascolto",
    nothingPlaying: "Ora non c'è niente in ascolto",
    refresh: "Aggiorna",
    open: "Apri in Spotify",
  },
};

export function SpotifyTrackPicker(props: SongPickerProps) {
  const { lang } = useLanguage();
  const texts = pick(lang, SPOTIFY_TEXTS);
  const preview = pick(lang, PREVIEW_TEXTS);
  const { status, search, getSavedTracks, getCurrentlyPlaying, openInSpotify } = useSpotify();
  const { playingId, play, pause, release } = usePreview();
  const [saved, setSaved] = useState<LinkedTrack[]>([]);
  const [nowPlaying, setNowPlaying] = useState<LinkedTrack | null>(null);
  const { isOpen } = props;
  const { connected } = status;
  useQuietWhenClosed(isOpen, release);

  const askNowPlaying = useCallback(
    async () => setNowPlaying(await getCurrentlyPlaying()),
    [getCurrentlyPlaying],
  );
  useEffect(() => {
    if (!isOpen || !connected) return;
    void getSavedTracks(20).then(setSaved);
    void askNowPlaying();
    return release;
  }, [isOpen, connected, getSavedTracks, askNowPlaying, release]);

  return (
    <SongPicker
      {...props}
      service="spotify"
      search={search}
      texts={{ ...texts, poweredBy: "Powered by Spotify" }}
      searchTab={texts.searchTab}
      shelves={[
        {
          id: "saved",
          name: texts.savedTab,
          tracks: saved,
          empty: texts.noSaved,
        },
        {
          id: "playing",
          name: texts.playingTab,
          tracks: nowPlaying ? [nowPlaying] : [],
          empty: texts.nothingPlaying,
          EmptyIcon: Disc3,
          emptyAction: (
            <button
              type="button"
              className="min-h-11 px-4 font-semibold text-green-400"
              onClick={() => void askNowPlaying()}
            >
              {texts.refresh}
            </button>
          ),
        },
      ]}
      pictureButton={(track) => {
        const isPlaying = playingId === track.id;
        return {
          label: isPlaying ? preview.pause : track.previewUrl ? preview.play : texts.open,
          icon: isPlaying ? <Pause className={ICON} /> : <Play className={ICON} />,
          onPress: () => {
            if (isPlaying) return pause();
            play(track.id, () => track.previewUrl).then(
              (isHeard) => isHeard || openInSpotify(track.id),
              () => release(),
            );
          },
        };
      }}
    />
  );
}

const SOUNDCLOUD_TEXTS = {
  de: {
    title: "Track hinzufügen",
    subtitle: "Verknüpfe einen SoundCloud-Track",
    placeholder: "Songs, Künstler suchen...",
    noResults: "Keine Songs gefunden",
    hint: "Suche nach einem Song",
    remove: "Track entfernen",
  },
  en: {
    title: "Add Track",
    subtitle: "Link a SoundCloud track to this entry",
    placeholder: "Search songs, artists...",
    noResults: "No tracks found",
    hint: "Search for a track to add to your entry",
    remove: "Remove Track",
  },
  es: {
    title: "Añadir pista",
    subtitle: "Vincula una pista de SoundCloud a esta entrada",
    placeholder: "Buscar canciones, artistas...",
    noResults: "No se encontraron canciones",
    hint: "Busca una canción para tu entrada",
    remove: "Quitar pista",
  },
  fr: {
    title: "Ajouter un titre",
    subtitle: "Associe un titre SoundCloud à cette entrée",
    placeholder: "Chercher titres, artistes...",
    noResults: "Aucun titre trouvé",
    hint: "Cherche un titre pour ton entrée",
    remove: "Retirer le titre",
  },
  it: {
    title: "Aggiungi brano",
    subtitle: "Collega un brano di SoundCloud a questa pagina",
    placeholder: "Cerca brani, artisti...",
    noResults: "Nessun brano trovato",
    hint: "Cerca un brano per la tua pagina",
    remove: "Rimuovi brano",
  },
};

export function SoundCloudTrackPicker(props: SongPickerProps) {
  const { lang } = useLanguage();
  const preview = pick(lang, PREVIEW_TEXTS);
  const { search, getStreamUrl } = useSoundCloud();
  const { playingId, play, pause, release } = usePreview();
  useQuietWhenClosed(props.isOpen, release);

  return (
    <SongPicker
      {...props}
      service="soundcloud"
      search={search}
      texts={{ ...pick(lang, SOUNDCLOUD_TEXTS), poweredBy: "Powered by SoundCloud" }}
      pictureButton={(track) => {
        const isPlaying = playingId === track.id;
        return {
          label: isPlaying ? preview.pause : preview.play,
          icon: isPlaying ? <Pause className={ICON} /> : <Play className={ICON} />,
          onPress: () => {
            if (isPlaying) return pause();
            play(track.id, () => getStreamUrl(track.id)).then(
              (isHeard) => isHeard || openOutside(track.soundcloudUrl),
              (error: unknown) => {
                console.error("Failed to play preview", error);
                release();
                openOutside(track.soundcloudUrl);
              },
            );
          },
        };
      }}
    />
  );
}

const YOUTUBE_TEXTS = {
  de: {
    title: "Song hinzufügen",
    subtitle: "Verknüpfe einen Song mit diesem Eintrag",
    searchTab: "Suche",
    likedTab: "Gefällt mir",
    placeholder: "Songs, Künstler suchen...",
    noResults: "Keine Songs gefunden",
    hint: "Suche nach einem Song",
    noLiked: "Keine gelikten Videos gefunden",
    remove: "Song entfernen",
  },
  en: {
    title: "Add Song",
    subtitle: "Link a song to this entry",
    searchTab: "Search",
    likedTab: "Liked",
    placeholder: "Search songs, artists...",
    noResults: "No songs found",
    hint: "Search for a song",
    noLiked: "No liked videos found",
    remove: "Remove Song",
  },
  es: {
    title: "Añadir canción",
    subtitle: "Vincula una canción a esta entrada",
    searchTab: "Buscar",
    likedTab: "Me gusta",
    placeholder: "Buscar canciones, artistas...",
    noResults: "No se encontraron canciones",
    hint: "Busca una canción",
    noLiked: "Aún no hay vídeos con «Me gusta»",
    remove: "Quitar canción",
  },
  fr: {
    title: "Ajouter une chanson",
    subtitle: "Associe une chanson à cette entrée",
    searchTab: "Recherche",
    likedTab: "J'aime",
    placeholder: "Chercher chansons, artistes...",
    noResults: "Aucune chanson trouvée",
    hint: "Cherche une chanson",
    noLiked: "Aucune vidéo aimée",
    remove: "Retirer la chanson",
  },
  it: {
    title: "Aggiungi canzone",
    subtitle: "Collega una canzone a questa pagina",
    searchTab: "Cerca",
    likedTab: "Mi piace",
    placeholder: "Cerca canzoni, artisti...",
    noResults: "Nessuna canzone trovata",
    hint: "Cerca una canzone",
    noLiked: "Nessun video con «Mi piace»",
    remove: "Rimuovi canzone",
  },
};

export function YouTubeMusicTrackPicker(props: SongPickerProps) {
  const { lang } = useLanguage();
  const texts = pick(lang, YOUTUBE_TEXTS);
  const { status, search, getLikedVideos, openInApp } = useYouTubeMusic();
  const [liked, setLiked] = useState<LinkedTrack[]>([]);
  const isReady = props.isOpen && status.connected;
  useEffect(() => {
    if (isReady) void getLikedVideos(20).then(setLiked);
  }, [isReady, getLikedVideos]);

  return (
    <SongPicker
      {...props}
      service="youtubeMusic"
      search={search}
      texts={{ ...texts, poweredBy: "Powered by YouTube Music" }}
      searchTab={texts.searchTab}
      shelves={[{ id: "liked", name: texts.likedTab, tracks: liked, empty: texts.noLiked }]}
      pictureButton={(track) => ({
        label: "YouTube Music",
        icon: <ExternalLink className={ICON} />,
        onPress: () => openInApp(track.id),
      })}
    />
  );
}
