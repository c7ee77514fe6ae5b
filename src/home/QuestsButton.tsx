import { useEffect, useState } from "react";
import { readUserSession } from "#/account/session";
import { lateView } from "#/frame/lateView";
import { useLanguage } from "#/i18n/context";
import { errorName } from "#/lib/errorMessage";
import { useWindowEvent } from "#/lib/events";
import { pick } from "#/lib/text";
import { askForQuests } from "#/seasons/quests/quests";
import { QuestsIcon } from "#/seasons/quests/QuestsIcon";

const QuestsModal = lateView(async () => (await import("#/seasons/quests/QuestsModal")).QuestsModal, {
  waiting: null,
});

const TITLES = { de: "Quests", en: "Quests", es: "Misiones", fr: "Quêtes", it: "Missioni" };

/** Opens the quests; a dot says that one of them can be claimed. */
export function QuestsButton({ onBalanceUpdate }: { onBalanceUpdate: (balance: number) => void }) {
  const { lang } = useLanguage();
  const [isOpen, setOpen] = useState(false);
  const [hasClaimable, setClaimable] = useState(false);
  const [news, setNews] = useState(0);
  useWindowEvent("quests:counted", () => setNews((before) => before + 1));
  // Asked anew whenever the dialog has been opened or closed.
  useEffect(() => {
    const token = readUserSession()?.token;
    if (!token) return;
    askForQuests(lang, token).then(
      (answer) => setClaimable(Boolean(answer.hasClaimable)),
      (error: unknown) => console.error("[Quests] Error loading:", errorName(error)),
    );
  }, [isOpen, lang, news]);
  const title = pick(lang, TITLES);
  return (
    <>
      <button
        type="button"
        title={title}
        aria-label={title}
        aria-haspopup="dialog"
        onClick={() => setOpen(true)}
        className="relative grid size-11 place-items-center rounded-full text-text-secondary transition-colors duration-150 hover:bg-accent-muted hover:text-text-primary"
      >
        <QuestsIcon className="size-5" />
        {hasClaimable && (
          <span className="absolute top-2 right-2 size-2 animate-pulse rounded-full bg-danger in-data-[theme=light]:bg-text-tertiary" />
        )}
      </button>
      {isOpen && (
        <QuestsModal
          isOpen
          onClose={() => setOpen(false)}
          language={lang}
          onBalanceUpdate={onBalanceUpdate}
        />
      )}
    </>
  );
}
