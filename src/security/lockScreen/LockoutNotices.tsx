import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { LineIcon } from "#/ui/icons";
import { LOCKOUT_TEXTS } from "./lockoutTexts";
import { formatWait } from "./useLockout";

export function AttemptsWarning({ failures }: { failures: number }) {
  const { attemptsWarning } = pick(useLanguage().lang, LOCKOUT_TEXTS);
  return (
    <p
      role="status"
      className="flex items-center justify-center gap-2 rounded-control border border-warning/40 bg-warning/10 px-4 py-3 text-label font-semibold"
    >
      <LineIcon className="size-5 text-warning">
        <path d="M12 4 2.8 19.5h18.4zM12 10v4M12 17h.01" />
      </LineIcon>
      {attemptsWarning(failures)}
    </p>
  );
}

export function LockoutWait({ remainingMs }: { remainingMs: number }) {
  const { locked, lockedDesc } = pick(useLanguage().lang, LOCKOUT_TEXTS);
  return (
    <div className="card p-5 text-center">
      <div role="alert">
        <p className="flex items-center justify-center gap-2 font-semibold">
          <PadlockIcon />
          {locked}
        </p>
        <p className="mt-1 text-label text-text-secondary">{lockedDesc}</p>
      </div>
      <p role="timer" className="mt-3 text-page font-bold tabular-nums">
        {formatWait(remainingMs)}
      </p>
    </div>
  );
}

export const PadlockIcon = () => (
  <LineIcon>
    <rect x="5" y="11" width="14" height="9" rx="2.5" />
    <path d="M8 11V8a4 4 0 0 1 8 0v3" />
  </LineIcon>
);
