import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { CodeField, FieldError } from "#/ui/fields";
import { LOCK_SCREEN_TEXTS } from "./lockScreenTexts";

export const CODE_LENGTH = 6;

interface CodeStepProps {
  code: string;
  onChange: (code: string) => void;
  isBackup: boolean;
  error: string;
}

/** The second factor: the digits of an authenticator, or one of the codes kept for its loss. */
export function CodeStep({ code, onChange, isBackup, error }: CodeStepProps) {
  const texts = pick(useLanguage().lang, LOCK_SCREEN_TEXTS);
  return (
    <div>
      {isBackup ? (
        <input
          key="backup"
          ref={focusWhenShown}
          value={code}
          onChange={(event) => onChange(event.target.value)}
          aria-label={texts.backupCode}
          placeholder={texts.backupCode}
          autoComplete="off"
          autoCapitalize="characters"
          spellCheck={false}
          className="field h-14 text-center font-semibold tracking-[0.2em] placeholder:font-normal placeholder:tracking-normal"
        />
      ) : (
        <CodeField
          key="totp"
          ref={focusWhenShown}
          label={texts.oneTimeCode}
          value={code}
          onChange={onChange}
          length={CODE_LENGTH}
        />
      )}
      <FieldError text={error} />
    </div>
  );
}

const focusWhenShown = (field: HTMLInputElement | null) => field?.focus();
