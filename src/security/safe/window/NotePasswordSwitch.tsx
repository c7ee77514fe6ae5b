import { Check, LockKeyhole } from "lucide-react";
import { useId } from "react";
import { useLanguage } from "#/i18n/context";
import { ToggleSwitch } from "#/ui/Switch";
import { useSafeSession } from "../vault/context";

interface NotePasswordSwitchProps {
  /** A password chosen in this edit; null when it is to go, nothing when it stays as it is. */
  password: string | null | undefined;
  /** The stored note has a password. */
  hasOne?: boolean;
  noteTitle: string;
  onChange: (password: string | null | undefined) => void;
}

export function NotePasswordSwitch({
  password,
  hasOne = false,
  noteTitle,
  onChange,
}: NotePasswordSwitchProps) {
  const { t } = useLanguage();
  const id = useId();
  const { notePasswords } = useSafeSession();
  const isOn = password === undefined ? hasOne : password !== null;
  const choose = async () => {
    const chosen = await notePasswords.choose(noteTitle);
    if (chosen) onChange(chosen);
  };
  const change = (on: boolean) => {
    if (on) void choose();
    else onChange(hasOne ? null : undefined);
  };
  return (
    <div className="rounded-control border border-line p-4">
      <div className="flex items-center gap-3">
        <LockKeyhole aria-hidden="true" className="size-5 shrink-0 text-text-secondary" />
        <div className="min-w-0 grow">
          <p id={id} className="font-semibold wrap-anywhere hyphens-auto">
            {t("safe.passwordProtection")}
          </p>
          <p className="text-small text-text-secondary">{t("safe.additionalSecurity")}</p>
        </div>
        <ToggleSwitch checked={isOn} onChange={change} aria-labelledby={id} />
      </div>
      {password && (
        <p className="mt-2 flex items-center gap-2 text-label text-success">
          <Check aria-hidden="true" className="size-4" />
          <span className="grow">{t("safe.passwordSet")}</span>
          <button
            type="button"
            onClick={() => void choose()}
            className="min-h-11 px-2 font-semibold text-accent-text"
          >
            {t("safe.change")}
          </button>
        </p>
      )}
    </div>
  );
}
