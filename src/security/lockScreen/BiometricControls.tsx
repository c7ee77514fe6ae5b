import { Fingerprint, LoaderCircle, ScanFace } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { FieldError } from "#/ui/fields";
import type { Biometrics } from "./useBiometrics";

const TEXTS = {
  en: {
    biometrics: "Biometrics",
    waiting: "Waiting…",
    tapFace: "Tap to unlock with Face ID",
    tap: "Tap to unlock",
    usePassword: "Use password",
  },
  de: {
    biometrics: "Biometrie",
    waiting: "Warte…",
    tapFace: "Zum Entsperren mit Face ID tippen",
    tap: "Zum Entsperren tippen",
    usePassword: "Passwort verwenden",
  },
  es: {
    biometrics: "Biometría",
    waiting: "Esperando…",
    tapFace: "Toca para desbloquear con Face ID",
    tap: "Toca para desbloquear",
    usePassword: "Usar contraseña",
  },
  fr: {
    biometrics: "Biométrie",
    waiting: "En attente…",
    tapFace: "Touche pour déverrouiller avec Face ID",
    tap: "Touche pour déverrouiller",
    usePassword: "Utiliser le mot de passe",
  },
  it: {
    biometrics: "Biometria",
    waiting: "In attesa…",
    tapFace: "Tocca per sbloccare con Face ID",
    tap: "Tocca per sbloccare",
    usePassword: "Usa la password",
  },
};

function BiometricIcon({ biometrics, className }: { biometrics: Biometrics; className: string }) {
  if (biometrics.isPrompting) return <LoaderCircle className={`${className} animate-spin`} />;
  const Icon = biometrics.isFace ? ScanFace : Fingerprint;
  return <Icon className={className} strokeWidth={1.5} />;
}

/** The whole way in where the device knows its owner. */
export function BiometricPanel({ biometrics }: { biometrics: Biometrics }) {
  const texts = pick(useLanguage().lang, TEXTS);
  const { isFace, isPrompting } = biometrics;
  return (
    <div className="flex flex-col items-center gap-3">
      <button
        type="button"
        aria-label={isFace ? "Face ID" : texts.biometrics}
        disabled={biometrics.isBlocked}
        onClick={() => void biometrics.prompt()}
        className="card grid size-24 place-items-center text-accent-text transition duration-150 active:scale-95 disabled:opacity-60"
      >
        <BiometricIcon biometrics={biometrics} className="size-12" />
      </button>
      <p className="text-label text-text-secondary">
        {isPrompting ? texts.waiting : isFace ? texts.tapFace : texts.tap}
      </p>
      <FieldError text={biometrics.error} />
      <Button look="plain" onClick={biometrics.usePassword}>
        {texts.usePassword}
      </Button>
    </div>
  );
}

/** The same beside another way in. */
export function BiometricButton({
  biometrics,
  name,
  className = "",
}: {
  biometrics: Biometrics;
  name: string;
  className?: string;
}) {
  return (
    <button
      type="button"
      title={name}
      aria-label={name}
      disabled={biometrics.isBlocked}
      onClick={() => void biometrics.prompt()}
      className={`grid size-11 place-items-center text-accent-text disabled:opacity-50 ${className}`}
    >
      <BiometricIcon biometrics={biometrics} className="size-5" />
    </button>
  );
}
