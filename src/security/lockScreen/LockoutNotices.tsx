import { LockKeyhole, TriangleAlert } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { LOCKOUT_TEXTS } from "./lockoutTexts";
import { formatWait } from "./useLockout";

export function AttemptsWarning({ failures }: { failures: number }) {
  const { attemptsWarning } = pick(useLanguage().lang, LOCKOUT_TEXTS);
  return (
    <p
      role="status"
      className="flex items-center justify-center gap-2 rounded-control border border-warning/40 bg-warning/10 px-4 py-3 text-label font-semibold"
    >
      <TriangleAlert className="size-5 text-warning" />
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
          <LockKeyhole className="size-5" />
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
