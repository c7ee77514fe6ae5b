import { useLanguage } from "#/i18n/context";
import { useWindowEvent } from "#/lib/events";
import { pick } from "#/lib/text";
import { useMessageQueue } from "#/lib/useMessageQueue";
import { LAYERS } from "#/ui/layers";
import { Toast } from "#/ui/Toast";

const TEXTS = {
  de: { changelog: "Die Neuigkeiten kommen noch.", issues: "Die Liste der bekannten Fehler kommt noch." },
  en: {
    changelog: "The release notes are still on their way.",
    issues: "The list of known issues is still on its way.",
  },
  es: {
    changelog: "Las novedades aún están en camino.",
    issues: "La lista de errores conocidos aún está en camino.",
  },
  fr: {
    changelog: "Les nouveautés sont encore en route.",
    issues: "La liste des problèmes connus est encore en route.",
  },
  it: {
    changelog: "Le novità sono ancora in arrivo.",
    issues: "La lista dei problemi noti è ancora in arrivo.",
  },
};

/** Answers "What's new?" and "Known issues" until there are release notes to show. */
export function ReleaseInfoToCome() {
  const { lang } = useLanguage();
  const { current, show } = useMessageQueue<keyof typeof TEXTS.en>(4000);
  const answer = (asked: keyof typeof TEXTS.en) => {
    if (current !== asked) show(asked);
  };
  useWindowEvent("openChangelog", () => answer("changelog"));
  useWindowEvent("openKnownIssues", () => answer("issues"));
  // The feedback dialog asks, too.
  return current && <Toast layer={LAYERS.confirm}>{pick(lang, TEXTS)[current]}</Toast>;
}
