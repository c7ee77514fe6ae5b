import { ClipboardList, Lock, MessageCircle, Sparkles, TriangleAlert } from "lucide-react";
import { type ReactNode, useState } from "react";
import { FeedbackModal } from "#/account/feedback/FeedbackModal";
import { isFeedbackOn } from "#/account/feedback/sendFeedbackReport";
import { WishlistModal } from "#/account/wishes/WishlistModal";
import { useAchievements } from "#/achievements/store/context";
import { PixelDino } from "#/frame/dino/PixelDino";
import { petTheDino } from "#/frame/dino/petTheDino";
import { QuillabyMark } from "#/frame/QuillabyMark";
import { useLanguage } from "#/i18n/context";
import { FEATURES } from "#/lib/config";
import { sendWindowEvent, useWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import { pick } from "#/lib/text";
import { APP_VERSION } from "#/lib/version";
import { Button } from "#/ui/Button";
import { isUpdateCheckAllowed } from "#/updates/devBuild/deadline";
import { PrivacyLegalModal } from "../../privacy/PrivacyLegalModal";
import { ABOUT_TEXTS } from "./aboutTexts";
import { DevBuildBox } from "./DevBuildBox";
import { SendLogs } from "./SendLogs";
import { MAKER, Signature } from "./Signature";
import { UpdateCheck } from "./UpdateCheck";
import "./about.css";

/** What Quillaby is, how it gets on, and the ways to those who make it. */
export function AboutPage() {
  const { lang, t } = useLanguage();
  const texts = pick(lang, ABOUT_TEXTS);
  const [open, setOpen] = useState<"feedback" | "privacy" | null>(null);
  const close = () => setOpen(null);
  // A notice can open it over a feedback that is being written.
  const [isWishlistOpen, setWishlistOpen] = useState(false);
  useWindowEvent("open-wishlist", () => setWishlistOpen(true));
  useWindowEvent("open-feedback", () => setOpen("feedback"));

  return (
    <main className="mx-auto flex w-full max-w-xl flex-col items-center gap-6 px-4 pb-10 md:pb-12">
      <h1>
        <QuillabyMark label="Quillaby Logo" className="size-24" />
      </h1>
      <div className="card flex w-full flex-col gap-5 p-5 sm:p-7">
        <div>
          <p>{t("about.description")}</p>
          <p className="mt-2 text-label text-text-secondary">{t("login.whatIsGuarded")}</p>
        </div>
        <div className="flex flex-wrap items-center gap-2">
          <p className="w-full text-label text-text-secondary">
            {t("about.version")} {APP_VERSION}
          </p>
          <Pill icon={<ClipboardList />} onClick={() => sendWindowEvent("openChangelog")}>
            {t("about.whatsNew")}
          </Pill>
          <Pill icon={<TriangleAlert />} onClick={() => sendWindowEvent("openKnownIssues")}>
            {t("about.knownIssues")}
          </Pill>
          <Pill icon={<Sparkles />} onClick={() => setWishlistOpen(true)}>
            {t("about.wishlist")}
          </Pill>
        </div>
        {/* Phones and browsers get new pages by themselves: nobody there could answer. */}
        {isUpdateCheckAllowed() && !isPhone() && <UpdateCheck />}
        {FEATURES.DEV_VERSION_ENABLED && <DevBuildBox />}
        <Signature />
        <section>
          <h2 className="eyebrow">{texts.links}</h2>
          <ul className="divide-y divide-line text-label">
            {[texts.repository, `${texts.donation} - ${MAKER}`, MAKER].map((name) => (
              <li key={name} className="flex min-h-11 flex-wrap items-center gap-x-3 text-text-secondary">
                <span className="grow basis-[8em]">{name}</span>
                <span className="rounded-full bg-field px-2.5 py-0.5 text-small">{texts.comingSoon}</span>
              </li>
            ))}
          </ul>
        </section>
        {isFeedbackOn() && (
          <Button data-tour="feedback-button" onClick={() => setOpen("feedback")}>
            <MessageCircle aria-hidden="true" className="size-5" />
            {t("feedback.button")}
          </Button>
        )}
        <SendLogs texts={texts} />
        <div className="border-t border-line pt-2">
          <Button look="plain" className="w-full" onClick={() => setOpen("privacy")}>
            <Lock aria-hidden="true" className="size-5" />
            {texts.privacy}
          </Button>
        </div>
        <Dino />
      </div>
      <WishlistModal isOpen={isWishlistOpen} onClose={() => setWishlistOpen(false)} />
      {open === "feedback" && <FeedbackModal onClose={close} />}
      {open === "privacy" && <PrivacyLegalModal isOpen onClose={close} />}
    </main>
  );
}

interface PillProps {
  icon: ReactNode;
  onClick: () => void;
  children: string;
}

const Pill = ({ icon, onClick, children }: PillProps) => (
  <button
    type="button"
    onClick={onClick}
    className="inline-flex min-h-11 items-center gap-2 rounded-full border border-line px-4 text-label font-semibold text-text-secondary transition-colors duration-150 hover:bg-accent-muted hover:text-text-primary"
  >
    <span aria-hidden="true" className="[&>svg]:size-4">
      {icon}
    </span>
    {children}
  </button>
);

function Dino() {
  const { t } = useLanguage();
  const { hasAchievement, unlockAchievement } = useAchievements();
  return (
    <div className="flex flex-col items-center pt-4 text-small text-text-tertiary">
      <PixelDino
        size="md"
        bubblePosition="top"
        speechBubble={hasAchievement("dino_whisperer") ? "💚" : t("feed.dinoBubble")}
        onClick={() => petTheDino(unlockAchievement)}
      />
      {t("feed.petDinoAchievement")}
    </div>
  );
}
