import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { TWO_FACTOR_TEXTS, type TwoFactorTexts } from "./twoFactorTexts";

interface Enrollment {
  qrCode: string;
  /** The same secret as the picture's, to be typed by hand. */
  secret: string;
}

async function arePasskeysOn(): Promise<boolean> {
  try {
    const status = await api().passkeys.status();
    return status?.enabled === true;
  } catch {
    return false;
  }
}

/** What the authenticator reads next to the code: it tells two journals apart. */
const labelFor = (lang: string) => `Quillaby (${lang === "de" || lang === "es" ? lang.toUpperCase() : "EN"})`;

/** Whoever goes to the authenticator may find the journal locked when they come back: this is shown again. */
let unfinished: { enrollment?: Enrollment; backupCodes?: string[] } = {};

/** Authenticators show "123 456". */
const withoutBlanks = (code: string) => code.replaceAll(/\s/g, "");

/** Switches the second factor of the journal's login on and off. */
export function useTwoFactor() {
  const { lang, t } = useLanguage();
  const texts: TwoFactorTexts = pick(lang, TWO_FACTOR_TEXTS);
  /** Nothing until the first answer. */
  const [enabled, setEnabled] = useState<boolean>();
  const [view, setView] = useState<"status" | "enable" | "disable">(
    Object.keys(unfinished).length > 0 ? "enable" : "status",
  );
  const [{ enrollment, backupCodes }, setSetup] = useState(unfinished);
  const [message, setMessage] = useState("");
  const [isBusy, setBusy] = useState(false);

  useEffect(() => {
    api()
      .twofactor.status()
      .then(
        (status) => setEnabled(Boolean(status?.enabled)),
        (error: unknown) => console.error("2fa status error", error),
      );
  }, []);

  const keepSetup = (setup: typeof unfinished) => {
    unfinished = setup;
    setSetup(setup);
  };

  const attempt = async (name: string, work: () => Promise<void>) => {
    setBusy(true);
    setMessage("");
    try {
      await work();
    } catch (error) {
      console.error(`${name} error`, error);
      setMessage(texts.failed);
    } finally {
      setBusy(false);
    }
  };
  /** The bridge answers with codes; other texts of its are shown as they are. */
  const refusal = (error: string | undefined, otherwise: string) => {
    if (error === "invalid_token") return texts.invalidToken;
    if (error === "bad_password") return t("login.errorWrong");
    return error || otherwise;
  };

  const startTwoFactorEnable = () =>
    attempt("generateTemp", async () => {
      if (await arePasskeysOn()) return setMessage(texts.passkeysActive);
      const { otpauthUrl, base32 } = (await api().twofactor.generateTemp(labelFor(lang))) ?? {};
      if (!otpauthUrl || !base32) return;
      const { qrCodeImage } = await import("#/platform/qrCode");
      keepSetup({ enrollment: { qrCode: qrCodeImage(otpauthUrl), secret: base32 } });
      setView("enable");
    });

  const confirmTwoFactorEnable = (code: string) =>
    attempt("confirmEnable", async () => {
      const answer = await api().twofactor.confirmEnable(enrollment?.secret ?? "", withoutBlanks(code));
      if (!answer?.ok) return setMessage(refusal(answer?.error, texts.invalidToken));
      keepSetup({ backupCodes: answer.backups ?? [] });
      setEnabled(true);
      setMessage(texts.twoFaEnabled);
    });

  const disableTwoFactor = (password: string, code: string) =>
    attempt("disable 2fa", async () => {
      const answer = await api().twofactor.disable(password, withoutBlanks(code));
      if (!answer?.ok) return setMessage(refusal(answer?.error, texts.failed));
      setEnabled(false);
      setMessage(texts.twoFaDisabled);
      setView("status");
    });

  const show = (next: "status" | "disable") => {
    unfinished = {};
    setMessage("");
    setView(next);
  };
  return {
    texts,
    enabled,
    view,
    show,
    /** For when the user closes it all. */
    finish: () => void (unfinished = {}),
    enrollment,
    backupCodes,
    message,
    isBusy,
    startTwoFactorEnable,
    confirmTwoFactorEnable,
    disableTwoFactor,
  };
}

export type TwoFactor = ReturnType<typeof useTwoFactor>;
