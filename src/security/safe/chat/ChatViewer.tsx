import { ArrowLeftRight, MessageCircle, X } from "lucide-react";
import { useEffect, useState } from "react";
import { ImagePreviewOverlay } from "#/frame/preview/ImagePreviewOverlay";
import { useLanguage } from "#/i18n/context";
import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { classNames } from "#/ui/classNames";
import type { ShownAttachment } from "../attachments/shown";
import { ChatAttachments } from "./ChatAttachments";
import { useMediaCounts } from "./chatTexts";
import { createMediaUrls, MediaUrlsContext, type SaveMedia, SaveMediaContext } from "./mediaUrls";
import { loadChatSwap, storeChatSwap } from "./swappedSides";
import { WhatsAppChatPreview } from "./WhatsAppChatPreview";
import type { PreviewImage } from "./WhatsAppMedia";

interface ChatViewerProps {
  chatText: string;
  attachments: readonly ShownAttachment[];
  /** Whether the attachments are unfolded; kept while the Safe is open. */
  isUnfolded: boolean;
  onUnfold: (isUnfolded: boolean) => void;
  onSave: SaveMedia;
  onClose: () => void;
}

/** A whole chat over the Safe's window: its messages, and below them everything that was sent. */
export function ChatViewer({
  chatText,
  attachments,
  isUnfolded,
  onUnfold,
  onSave,
  onClose,
}: ChatViewerProps) {
  const { t } = useLanguage();
  const counts = useMediaCounts(attachments);
  const [isSwapped, setIsSwapped] = useState(() => loadChatSwap(chatText));
  const [preview, setPreview] = useState<{ url: string; isVideo: boolean; name: string } | null>(null);
  const [urls] = useState(createMediaUrls);
  useEffect(() => urls.revokeAttachmentUrls, [urls, attachments]);

  const toggleChatSwap = () => {
    setIsSwapped(!isSwapped);
    storeChatSwap(chatText, !isSwapped);
  };
  const showMedia: PreviewImage = (url, isVideo, name) => setPreview({ url, isVideo, name });

  return (
    <MediaUrlsContext value={urls}>
      <Dialog
        label={t("safe.whatsappChat")}
        onClose={onClose}
        width="4xl"
        className="flex h-[calc(100dvh-2.5rem)] flex-col overflow-hidden p-0! max-md:h-dvh max-md:rounded-none"
        backdropClassName="bg-overlay backdrop-blur-sm max-md:p-0!"
      >
        <header className="flex items-center gap-3 border-b border-line px-4 py-2 pt-[calc(env(safe-area-inset-top)+0.5rem)]">
          <MessageCircle aria-hidden="true" className="size-6 shrink-0 text-success" />
          <div className="min-w-0 grow">
            <h2 className="truncate text-body font-semibold">{t("safe.whatsappChat")}</h2>
            <p className="truncate text-small text-text-secondary">{counts}</p>
          </div>
          <Button
            look="plain"
            shape="round"
            aria-label={t("safe.whatsappSwapSides")}
            title={t("safe.whatsappSwapSides")}
            aria-pressed={isSwapped}
            onClick={toggleChatSwap}
            className={classNames(isSwapped && "bg-accent-muted text-accent-text")}
          >
            <ArrowLeftRight aria-hidden="true" className="size-5" />
          </Button>
          <Button look="plain" shape="round" aria-label={t("general.close")} onClick={onClose}>
            <X aria-hidden="true" className="size-5" />
          </Button>
        </header>
        <SaveMediaContext value={onSave}>
          <div className="min-h-0 grow">
            <WhatsAppChatPreview
              chatText={chatText}
              attachments={attachments}
              swapped={isSwapped}
              onPreviewImage={showMedia}
            />
          </div>
          <ChatAttachments
            attachments={attachments}
            isOpen={isUnfolded}
            onToggle={() => onUnfold(!isUnfolded)}
            onPreview={showMedia}
          />
        </SaveMediaContext>
      </Dialog>
      {preview && (
        <ImagePreviewOverlay
          url={preview.url}
          isVideo={preview.isVideo}
          onSave={() => onSave(preview.name, preview.url)}
          onClose={() => setPreview(null)}
        />
      )}
    </MediaUrlsContext>
  );
}
