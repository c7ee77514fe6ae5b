import { Download, Image, Music, Play, Video } from "lucide-react";
import { type ReactNode, useContext, useEffect, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { useLatest } from "#/lib/useLatest";
import type { ShownAttachment } from "../attachments/shown";
import { useChatTexts } from "./chatTexts";
import { canPlayOpus, needsOpus } from "./media";
import { SaveMediaContext, useMediaUrl } from "./mediaUrls";

export type PreviewImage = (url: string, isVideo: boolean, name: string) => void;

interface MediaProps {
  name: string;
  /** Missing when the chat was taken over without this file. */
  attachment: ShownAttachment | undefined;
  className?: string;
}

export function ChatImage({
  name,
  attachment,
  className,
  onPreview,
}: MediaProps & { onPreview: PreviewImage }) {
  const texts = useChatTexts();
  const url = useMediaUrl(attachment);
  return (
    <button
      type="button"
      aria-label={texts.enlarge.replace("{name}", () => name)}
      disabled={!url}
      onClick={() => url && onPreview(url, false, name)}
      className={`grid place-items-center overflow-hidden rounded-small bg-black/10 ${className}`}
    >
      {url ? (
        <img src={url} alt="WhatsApp Media" loading="lazy" className="size-full object-cover" />
      ) : (
        <span className="grid max-w-full justify-items-center gap-1 p-2 text-tiny">
          <Image aria-hidden="true" className={`size-6 ${url === undefined ? "animate-pulse" : ""}`} />
          <span className="max-w-full truncate">{name}</span>
        </span>
      )}
    </button>
  );
}

interface MediaCardProps {
  icon: ReactNode;
  title: string;
  action?: ReactNode;
  children: ReactNode;
}

function MediaCard({ icon, title, action, children }: MediaCardProps) {
  return (
    <div className="grid w-60 max-w-full gap-2 rounded-small bg-black/10 p-3 text-label">
      <div className="flex items-center gap-2 font-semibold">
        {icon}
        {title}
        {action}
      </div>
      {children}
    </div>
  );
}

const plays = new Map<string, boolean>();
/** The web view doesn't learn it later. */
const playsOpus = () => {
  if (!plays.has("opus")) plays.set("opus", canPlayOpus());
  return plays.get("opus");
};

export function ChatAudio({ name, attachment, isNamed = false }: MediaProps & { isNamed?: boolean }) {
  const { t } = useLanguage();
  const { voiceMessage } = useChatTexts();
  const isUnplayable = needsOpus(name) && !playsOpus();
  const url = useMediaUrl(attachment);
  const save = useContext(SaveMediaContext);
  const saveButton = url && (
    <button
      type="button"
      aria-label={`${t("general.save")} ${name}`}
      onClick={() => save(name, url)}
      className="-my-3 -mr-3 ml-auto grid size-11 shrink-0 place-items-center"
    >
      <Download aria-hidden="true" className="size-4" />
    </button>
  );
  return (
    <MediaCard
      icon={<Music aria-hidden="true" className="size-4" />}
      title={voiceMessage}
      action={saveButton}
    >
      {isNamed && <p className="truncate text-tiny">{name}</p>}
      {isUnplayable ? (
        <p>{t("safe.whatsappOpusUnsupported")}</p>
      ) : url === null ? (
        <p>{t("safe.whatsappMediaUnavailable")}</p>
      ) : (
        // oxlint-disable-next-line jsx-a11y/media-has-caption -- nobody has written down what was said
        <audio controls preload="metadata" src={url} aria-label={name} className="h-11 w-full" />
      )}
    </MediaCard>
  );
}

export function ChatVideo({ name, attachment, onPreview }: MediaProps & { onPreview: PreviewImage }) {
  const { video, play } = useChatTexts();
  const [isWanted, setIsWanted] = useState(false);
  // Videos are large: one is decrypted when somebody wants to see it, not when it is scrolled by.
  const url = useMediaUrl(isWanted ? attachment : undefined);
  const preview = useLatest(onPreview);
  useEffect(() => {
    if (isWanted && url) preview.current(url, true, name);
  }, [isWanted, url, name, preview]);
  const isMissing = !attachment || (isWanted && url === null);
  return (
    <MediaCard icon={<Video aria-hidden="true" className="size-4" />} title={video}>
      <p className="truncate text-tiny">{name}</p>
      <button
        type="button"
        disabled={isMissing || (isWanted && !url)}
        onClick={() => (url ? onPreview(url, true, name) : setIsWanted(true))}
        className="inline-flex min-h-11 items-center justify-center gap-2 rounded-control bg-black/15 font-semibold disabled:opacity-50"
      >
        <Play
          aria-hidden="true"
          className={`size-4 ${isWanted && url === undefined ? "animate-pulse" : ""}`}
        />
        {play}
      </button>
    </MediaCard>
  );
}
