import { useState } from "react";
import { useLanguage } from "#/i18n/context";
import { colon, formatCountdown } from "#/lib/text";
import { useInterval } from "#/lib/useInterval";
import type { DebugTexts } from "./debugTexts";
import type { AutoLogoutTimerInfo, PopupDueTimes } from "./useDebugTimers";

export function AutoLogoutTimer({
  texts,
  info,
}: {
  texts: DebugTexts;
  info: AutoLogoutTimerInfo | undefined;
}) {
  const { lang } = useLanguage();
  if (!info) return <p className="text-label text-text-secondary">{texts.noTimer}</p>;
  const { running, remainingMs, endAt } = info;
  return (
    <p className="flex flex-wrap gap-x-6 gap-y-1 text-label tabular-nums">
      <span>Status: {running ? texts.running : texts.stopped}</span>
      <span>
        {texts.remaining}
        {colon(lang)} {formatCountdown(remainingMs)}
      </span>
      <span>
        {texts.end}
        {colon(lang)} {endAt === null ? "-" : new Date(endAt).toLocaleString()}
      </span>
    </p>
  );
}

const ROWS = [
  ["tourWelcome", "🎯 Tour Welcome:", "1 Sek"],
  ["reflectionPrompt", "💭 Reflection Prompt:", "2 Min"],
  ["weeklyReflection", "📅 Weekly Reflection:", "5 Min"],
  ["monthlyReflection", "📊 Monthly Reflection:", "7 Min"],
] as const;

export function PopupTimers({ dueTimes }: { dueTimes: PopupDueTimes }) {
  const [now, setNow] = useState(Date.now);
  useInterval(() => setNow(Date.now()), 1000);
  return (
    <ul className="flex flex-col gap-1 text-label">
      {ROWS.map(([prompt, name, delay]) => (
        <li key={prompt} className="flex gap-3">
          <span className="grow">{name}</span>
          <span className="text-text-secondary">{delay}</span>
          <span className="w-14 text-right font-semibold tabular-nums">
            {dueTimes[prompt] > now ? formatCountdown(dueTimes[prompt] - now) : "✓"}
          </span>
        </li>
      ))}
    </ul>
  );
}
