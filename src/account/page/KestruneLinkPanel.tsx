import { Timer } from "lucide-react";
import { useEffect, useState } from "react";
import { pick } from "#/lib/text";
import { FieldError } from "#/ui/fields";
import { connectKestrune, disconnectKestrune, readKestruneHash, refreshKestruneLink } from "../kestrune";
import { WorkButton } from "./controls";
import { KESTRUNE_LINK_TEXTS } from "./kestruneTexts";

/** Joins the fasting app to the account, so that an entry can carry its day's figures. */
export function KestruneLinkPanel({ lang }: { lang: string }) {
  const texts = pick(lang, KESTRUNE_LINK_TEXTS);
  const [link, setLink] = useState(readKestruneHash);
  const [code, setCode] = useState("");
  const [error, setError] = useState<"invalidCode" | "connectFailed" | null>(null);
  const [isBusy, setBusy] = useState(false);
  const digits = code.replace(/\s/g, "");

  useEffect(() => {
    let isCurrent = true;
    void refreshKestruneLink().then((hash) => isCurrent && setLink(hash));
    return () => {
      isCurrent = false;
    };
  }, []);

  const connect = async () => {
    if (!/^\d{6}$/.test(digits)) return setError("invalidCode");
    setBusy(true);
    setError(null);
    const answer = await connectKestrune(digits);
    setBusy(false);
    if (!answer.success) return setError(answer.error === "invalid_code" ? "invalidCode" : "connectFailed");
    setLink(readKestruneHash() ?? "connected");
    setCode("");
  };
  const disconnect = async () => {
    setBusy(true);
    await disconnectKestrune();
    setLink(null);
    setBusy(false);
  };

  return (
    <section className="flex flex-col gap-3 rounded-control border border-line p-4">
      <header className="flex items-center gap-3">
        <Timer className="size-5 shrink-0 text-warning" aria-hidden="true" />
        <h3 className="grow font-semibold">{texts.title}</h3>
        {link && <span className="text-label text-success">{texts.connected}</span>}
      </header>
      {link ? (
        <WorkButton look="quiet" data-deliberate="" isBusy={isBusy} onClick={() => void disconnect()}>
          {texts.disconnect}
        </WorkButton>
      ) : (
        <>
          <div className="flex flex-wrap gap-3">
            <input
              aria-label={texts.hint}
              placeholder={texts.placeholder}
              inputMode="numeric"
              autoComplete="off"
              className="field min-h-11 flex-1 basis-36 tabular-nums"
              value={code}
              onChange={({ target }) => {
                setError(null);
                setCode(target.value.replace(/[^\d ]/g, "").slice(0, 7));
              }}
            />
            <WorkButton
              isBusy={isBusy}
              disabled={isBusy || digits.length !== 6}
              className="grow sm:grow-0"
              onClick={() => void connect()}
            >
              {texts.connect}
            </WorkButton>
          </div>
          <FieldError text={error ? texts[error] : ""} />
          <p className="text-label text-text-secondary">{texts.hint}</p>
          <p className="text-small text-text-tertiary">{texts.transparency}</p>
        </>
      )}
    </section>
  );
}
