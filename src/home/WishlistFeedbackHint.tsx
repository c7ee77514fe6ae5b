import { isFeedbackOn } from "#/account/feedback/sendFeedbackReport";
import { useLanguage } from "#/i18n/context";
import { sendOnceHeard } from "#/lib/events";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { leaveFor } from "../frame/leaveFor";
import { useRotation } from "./useRotation";

const HINTS = {
  de: [
    { text: "💡 Wusstest du, dass du die App mitgestalten kannst?", link: "Zur Wishlist →" },
    { text: "🐛 Fehler gefunden oder Verbesserungsvorschlag?", link: "Feedback geben →" },
  ],
  en: [
    { text: "💡 Did you know you can help shape the app?", link: "Go to Wishlist →" },
    { text: "🐛 Found a bug or have a suggestion?", link: "Give Feedback →" },
  ],
  es: [
    { text: "💡 ¿Sabías que puedes ayudar a dar forma a la app?", link: "Ir a la Wishlist →" },
    { text: "🐛 ¿Has encontrado un fallo o tienes una sugerencia?", link: "Dar Feedback →" },
  ],
  fr: [
    { text: "💡 Savais-tu que tu peux participer à la création de l'app ?", link: "Voir la Wishlist →" },
    { text: "🐛 Un bug ou une idée d'amélioration ?", link: "Donner un Feedback →" },
  ],
  it: [
    { text: "💡 Sapevi che puoi aiutarci a dare forma all'app?", link: "Vai alla Wishlist →" },
    { text: "🐛 Hai trovato un errore o hai un suggerimento?", link: "Dai Feedback →" },
  ],
};

const EVENTS = ["open-wishlist", "open-feedback"] as const;
/** A build without feedback invites to the wish list only. */
const INVITATIONS = isFeedbackOn() ? EVENTS.length : 1;

/** Invites by turns to the wish list and to feedback. */
export function WishlistFeedbackHint() {
  const { lang } = useLanguage();
  const { index, isVisible } = useRotation(INVITATIONS, 10_000);
  const hint = pick(lang, HINTS)[index];
  const event = EVENTS[index];
  if (!hint || !event) return null;

  const open = async () => {
    await leaveFor("/about");
    sendOnceHeard(event);
  };
  return (
    <button
      type="button"
      onClick={() => void open()}
      className="min-h-11 grow animate-fade rounded-control px-4 text-center text-label text-balance text-text-secondary max-md:px-1 max-md:text-left max-md:[@media(min-height:901px)]:mr-34 [animation-delay:500ms] [animation-fill-mode:both]"
    >
      <span className={classNames("transition-opacity duration-300", !isVisible && "opacity-0")}>
        {hint.text} <span className="font-semibold text-accent-text">{hint.link}</span>
      </span>
    </button>
  );
}
