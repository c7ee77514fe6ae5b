import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";

const TEXTS = {
  de: {
    registered: "Passkeys registriert",
    noPasskeys: "Keine Passkeys",
    comingSoon: "Demnächst",
    registerComingSoon: "Registrieren (Demnächst)",
    disabled: "Die Passkey-Registrierung ist derzeit deaktiviert.",
  },
  en: {
    registered: "Passkeys registered",
    noPasskeys: "No passkeys",
    comingSoon: "Coming soon",
    registerComingSoon: "Register (Coming soon)",
    disabled: "Passkey registration is currently disabled.",
  },
  es: {
    registered: "Passkeys registradas",
    noPasskeys: "Sin passkeys",
    comingSoon: "Próximamente",
    registerComingSoon: "Registrar (Próximamente)",
    disabled: "El registro de passkeys está desactivado por ahora.",
  },
  fr: {
    registered: "Clés d'accès enregistrées",
    noPasskeys: "Aucune clé d'accès",
    comingSoon: "Bientôt",
    registerComingSoon: "Enregistrer (Bientôt)",
    disabled: "L'enregistrement de clés d'accès est désactivé pour l'instant.",
  },
  it: {
    registered: "Passkey registrate",
    noPasskeys: "Nessuna passkey",
    comingSoon: "In arrivo",
    registerComingSoon: "Registra (In arrivo)",
    disabled: "La registrazione delle passkey è al momento disattivata.",
  },
};

/** Whether passkeys open the journal. New ones can't be registered yet. */
export function PasskeySettings({ lang }: { lang: string }) {
  const texts = pick(lang, TEXTS);
  const [isRegistered, setRegistered] = useState(false);
  useEffect(() => {
    let isHere = true;
    api()
      .passkeys.status()
      .then(
        (status) => isHere && setRegistered(Boolean(status?.enabled)),
        (error: unknown) => console.error("passkeys status/list error", error),
      );
    return () => {
      isHere = false;
    };
  }, []);
  return (
    <div className="flex flex-col gap-2">
      <p className="text-label">{isRegistered ? texts.registered : texts.noPasskeys}</p>
      <span title={texts.comingSoon} className="flex flex-col">
        <Button look="quiet" disabled>
          {texts.registerComingSoon}
        </Button>
      </span>
      <p className="text-small text-text-secondary">{texts.disabled}</p>
    </div>
  );
}
