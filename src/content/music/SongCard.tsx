import { Disc3, ExternalLink, Pause, Play, Square, X } from "lucide-react";
import type { ReactNode } from "react";
import { classNames } from "#/ui/classNames";
import type { LinkedTrack } from "../linkedTrack";
import { formatSongLength, SONG_LOOKS, type MusicServiceId } from "./songLook";
import { SongPicture } from "./SongRow";

export interface SongCardProps {
  track: LinkedTrack;
  onRemove?: () => void;
  compact?: boolean;
  showRemove?: boolean;
}

interface SongCardViewProps extends SongCardProps {
  service: MusicServiceId;
  isPlaying: boolean;
  onPlay: () => void;
  /** A mouse plays the song on its picture, too. */
  playsOnPicture?: boolean;
  onStop?: () => void;
  onOpen: () => void;
  /** Names and tooltips of the buttons. */
  labels: { play: string; pause: string; stop?: string; open: string; remove: string };
  /** 0 to 100; without it no bar is drawn. */
  progress?: number;
  /** What a full card says below its song. */
  details?: string;
  note?: string;
}

function CardButton({
  label,
  onPress,
  children,
}: {
  label: string;
  onPress: () => void;
  children: ReactNode;
}) {
  return (
    <button
      type="button"
      aria-label={label}
      title={label}
      onClick={onPress}
      className="relative grid size-9 shrink-0 place-items-center rounded-full text-text-secondary after:absolute after:-inset-1 after:content-[''] hover:bg-accent-muted hover:text-text-primary"
    >
      {children}
    </button>
  );
}

const VEIL = "absolute inset-0 grid place-items-center rounded-small bg-black/60 text-white";

/** The song that belongs to an entry: a single row on the journal page, or a card of its own. */
export function SongCard({
  track,
  onRemove,
  compact = false,
  showRemove = true,
  service,
  isPlaying,
  onPlay,
  playsOnPicture = true,
  onStop,
  onOpen,
  labels,
  progress,
  details,
  note,
}: SongCardViewProps) {
  const look = SONG_LOOKS[service];
  const icon = compact ? "size-4" : "size-5";
  const playLabel = isPlaying ? labels.pause : labels.play;
  const playIcon = isPlaying ? <Pause className={icon} /> : <Play className={icon} />;
  const playButton = (
    <CardButton label={playLabel} onPress={onPlay}>
      {playIcon}
    </CardButton>
  );
  const picture = (size: string) => (
    <span className={`group/picture relative shrink-0 ${size}`}>
      <SongPicture track={track} look={look} className={size} />
      {!compact && isPlaying && (
        <span className={VEIL}>
          <Disc3 className="size-8 animate-[spin_3s_linear_infinite]" aria-hidden="true" />
        </span>
      )}
      {playsOnPicture && (
        // For keys and whoever listens, the button beside the song does the same.
        <button
          type="button"
          tabIndex={-1}
          aria-hidden="true"
          title={playLabel}
          onClick={onPlay}
          className={`${VEIL} opacity-0 transition-opacity group-hover/picture:opacity-100`}
        >
          {playIcon}
        </button>
      )}
    </span>
  );
  const otherButtons = (
    <>
      {onStop && (
        <CardButton label={labels.stop ?? labels.pause} onPress={onStop}>
          <Square className={icon} />
        </CardButton>
      )}
      <CardButton label={labels.open} onPress={onOpen}>
        <ExternalLink className={icon} />
      </CardButton>
      {showRemove && onRemove && (
        <CardButton label={labels.remove} onPress={onRemove}>
          <X className={icon} />
        </CardButton>
      )}
    </>
  );

  if (compact) {
    return (
      <div
        role="group"
        aria-label={track.name}
        className={`flex max-w-full items-center gap-2 rounded-control border border-line p-1 pl-1.5 ${look.tint}`}
      >
        {picture("size-8")}
        <span className="max-w-44 min-w-0 text-small leading-tight">
          <span className="block truncate font-semibold">{track.name}</span>
          <span className="block truncate text-text-secondary">{look.artists(track)}</span>
        </span>
        {playButton}
        {otherButtons}
      </div>
    );
  }

  return (
    <div
      role="group"
      aria-label={track.name}
      className="card relative flex items-center gap-4 overflow-hidden p-4"
    >
      {progress !== undefined && (
        <span className={`absolute inset-x-0 top-0 h-1 ${look.ink}`} aria-hidden="true">
          <span className="block h-full bg-current" style={{ width: `${progress}%` }} />
        </span>
      )}
      {picture("size-16")}
      <div className="min-w-0 grow">
        <h3 className="truncate font-semibold">{track.name}</h3>
        <p className="truncate text-label text-text-secondary">{look.artists(track)}</p>
        <p className="truncate text-small text-text-tertiary">
          {details ?? formatSongLength(track.duration)}
        </p>
        {note && <p className="mt-1 text-small text-text-tertiary">{note}</p>}
      </div>
      {playButton}
      {otherButtons}
      <look.Icon className={classNames("absolute right-2 bottom-2 size-4 opacity-40", look.ink)} />
    </div>
  );
}
