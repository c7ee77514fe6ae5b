import { Palette, UserRound } from "lucide-react";
import { AnimatePresence } from "motion/react";
import { type ReactNode, useEffect, useState } from "react";
import { lateView } from "#/frame/lateView";
import { useLanguage } from "#/i18n/context";
import { useEntries } from "#/journal/entries/context";
import { sendOnceHeard, useWindowEvent } from "#/lib/events";
import { classNames } from "#/ui/classNames";
import { Spinner } from "#/ui/Spinner";
import { AvatarFace } from "../../AvatarFace";
import { type AvatarConfig, DEFAULT_AVATAR_CONFIG } from "../../catalogue";
import { wearsDrawnAvatar } from "../../drawnAvatar";
import { AvatarPicker } from "../../picker/AvatarPicker";
import { newestEntryMood } from "../../widget/newestEntryMood";
import { AvatarStyleChooser } from "./AvatarStyleChooser";
import { Dinos } from "./DinoTitle";
import {
  DRAWN_AVATAR,
  readDrawnAvatar,
  saveBuiltAvatar,
  uploadAvatarImage,
  wearDrawnAvatar,
  wearFace,
} from "./profile";
import type { ProfileTexts } from "./texts";

const AvatarWidget = lateView(async () => (await import("../../widget/AvatarWidget")).AvatarWidget, {
  waiting: <Waiting />,
});
const AvatarBuilder = lateView(async () => (await import("../../builder/AvatarBuilder")).AvatarBuilder, {
  waiting: null,
});

/** So long after its opening the builder is asked for a tab. */
const TAB_MS = 100;

interface AvatarChoiceProps {
  /** As the settings hold it, or `DRAWN_AVATAR`; nothing while it is still being read. */
  avatar: string | undefined;
  texts: ProfileTexts;
  /** Gets a text for the user. */
  onProblem: (text: string) => void;
}

/** The avatar in its circle, and everything that changes it. */
export function AvatarChoice({ avatar, texts, onProblem }: AvatarChoiceProps) {
  const { entries } = useEntries();
  const [open, setOpen] = useState<"picker" | "chooser">();
  const builder = useBuilder();
  const isDrawn = avatar === undefined ? wearsDrawnAvatar() : avatar === DRAWN_AVATAR;
  const close = () => setOpen(undefined);

  const choose = (id: string) => {
    wearFace(id).catch((error: unknown) => {
      console.error("Failed to save avatar:", error);
      onProblem(texts.failed);
    });
  };
  const upload = async (file: File) => {
    const problem = await uploadAvatarImage(file);
    if (problem) onProblem(texts[problem]);
  };
  const draw = async () => {
    if (!(await wearDrawnAvatar())) await builder.open();
  };

  return (
    <>
      <div className="relative size-50">
        {avatar === undefined ? (
          <Waiting />
        ) : isDrawn ? (
          <AvatarWidget size={200} showEditButton enableDance moodOverride={newestEntryMood(entries)} />
        ) : avatar ? (
          <button
            type="button"
            aria-label={texts.chooseFace}
            onClick={() => setOpen("picker")}
            className="block size-full overflow-hidden rounded-full shadow-float"
          >
            <AvatarFace
              avatarUrl={avatar}
              alt={avatar.startsWith("data:") ? texts.customAvatar : "Avatar"}
              className="text-[96px] leading-none"
            />
          </button>
        ) : (
          <NoAvatar onClick={() => setOpen("chooser")} />
        )}
        <Dinos />
      </div>
      <div className="flex flex-col items-center gap-2">
        <StyleSwitch
          label={texts.style}
          isDrawn={isDrawn}
          onEmoji={() => setOpen("picker")}
          onDrawn={() => void draw()}
        />
        <p className="text-center text-small text-text-secondary">
          {isDrawn ? texts.editDrawn : texts.chooseFace}
        </p>
      </div>
      <AvatarPicker
        isOpen={open === "picker"}
        onClose={close}
        currentAvatar={avatar}
        onSelect={choose}
        onImageUpload={(file) => void upload(file)}
      />
      {open === "chooser" && (
        <AvatarStyleChooser
          texts={texts}
          onClose={close}
          onEmoji={() => setOpen("picker")}
          onDrawn={() => {
            close();
            void draw();
          }}
        />
      )}
      <AnimatePresence>
        {builder.look && (
          <AvatarBuilder initialConfig={builder.look} onSave={builder.save} onClose={builder.close} />
        )}
      </AnimatePresence>
    </>
  );
}

/** The page's own builder: for the first drawn avatar, and for rewards that lead straight to it. */
function useBuilder() {
  const [look, setLook] = useState<AvatarConfig>();
  useEffect(() => {
    // Fetched ahead, so that it hears at once which tab is wanted.
    AvatarBuilder.load().catch(() => undefined);
  }, []);

  const open = async () => {
    const stored = await readDrawnAvatar().catch((error: unknown) => {
      console.error("Failed to load avatar:", error);
      return null;
    });
    setLook(stored ?? DEFAULT_AVATAR_CONFIG);
  };
  const close = () => setLook(undefined);
  useWindowEvent("openAvatarAccessories", () => {
    void open().then(() => setTimeout(() => sendOnceHeard("avatarBuilder:setTab", "accessories"), TAB_MS));
  });
  return {
    look,
    open,
    close,
    save: async (config: AvatarConfig) => {
      const isSaved = await saveBuiltAvatar(config);
      if (isSaved) close();
      return isSaved;
    },
  };
}

function Waiting() {
  return (
    <span className="grid size-full place-items-center" aria-busy="true">
      <Spinner className="size-12 border-4 border-line border-t-accent" />
    </span>
  );
}

function NoAvatar({ onClick }: { onClick: () => void }) {
  const { t } = useLanguage();
  return (
    <button
      type="button"
      onClick={onClick}
      className="flex size-full flex-col items-center justify-center gap-2 rounded-full border-2 border-dashed border-text-tertiary p-6 text-[min(var(--text-body),4.7vw)] leading-snug font-semibold text-text-secondary transition-colors hover:border-accent hover:text-text-primary"
    >
      <UserRound aria-hidden="true" className="size-14" />
      {t("profile.setYourAvatar")}
    </button>
  );
}

interface StyleSwitchProps {
  label: string;
  isDrawn: boolean;
  onEmoji: () => void;
  onDrawn: () => void;
}

function StyleSwitch({ label, isDrawn, onEmoji, onDrawn }: StyleSwitchProps) {
  const half = (isOn: boolean, onClick: () => void, content: ReactNode) => (
    <button
      type="button"
      aria-pressed={isOn}
      onClick={onClick}
      className={classNames(
        "relative flex min-h-11 items-center justify-center gap-2 rounded-full px-4 text-label font-semibold transition-colors",
        isOn ? "text-white" : "text-text-secondary hover:text-text-primary",
      )}
    >
      {content}
    </button>
  );
  return (
    <div
      role="group"
      aria-label={label}
      className="relative grid grid-cols-2 rounded-full border border-line bg-field p-1"
    >
      <span
        aria-hidden="true"
        data-side={isDrawn ? "drawn" : "face"}
        className="style-switch__mark absolute inset-y-1 left-1 w-[calc(50%-4px)] rounded-full"
      />
      {half(
        !isDrawn,
        onEmoji,
        <>
          <span aria-hidden="true" className="font-emoji">
            😊
          </span>
          Emoji
        </>,
      )}
      {half(
        isDrawn,
        onDrawn,
        <>
          <Palette aria-hidden="true" className="size-4" />
          Pixel-Art
        </>,
      )}
    </div>
  );
}
