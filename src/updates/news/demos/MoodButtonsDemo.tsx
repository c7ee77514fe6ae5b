import { UserRound } from "lucide-react";
import { useState } from "react";
import { leaveFor } from "#/frame/leaveFor";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { TRY_TEXTS } from "./demoTexts";

const MOODS = [
  ["😢", "from-blue-500 to-indigo-600"],
  ["😕", "from-slate-400 to-slate-700"],
  ["😊", "from-green-500 to-emerald-600"],
  ["😄", "from-yellow-400 to-orange-500"],
  ["🤩", "from-pink-500 to-rose-600"],
] as const;

/** The faces to press, without a choice that goes anywhere, and the way to the account's menu. */
export function MoodButtonsDemo({ onClose }: { onClose: () => void }) {
  const texts = pick(useLanguage().lang, TRY_TEXTS);
  const [selected, setSelected] = useState<string>();
  return (
    <div className="flex flex-col items-center gap-4">
      <div className="flex w-full max-w-72 justify-between">
        {MOODS.map(([face, colours]) => (
          <button
            key={face}
            type="button"
            aria-pressed={face === selected}
            onClick={() => setSelected(face)}
            className={classNames(
              "relative grid size-11 place-items-center rounded-control bg-linear-135 font-emoji text-title transition duration-200",
              face === selected ? `scale-110 ${colours}` : "from-slate-700 to-slate-800 hover:scale-105",
            )}
          >
            {face}
            {face === selected && (
              <span
                aria-hidden="true"
                className="absolute -bottom-2.5 size-1.5 rounded-full bg-text-primary"
              />
            )}
          </button>
        ))}
      </div>
      <div className="mt-1 flex items-center gap-3">
        <span className="font-semibold">{texts.tryIt}</span>
        <button
          type="button"
          aria-label={texts.account}
          title={texts.account}
          onClick={() => {
            onClose();
            void leaveFor("/");
          }}
          className="relative grid size-11 place-items-center rounded-full bg-bg-50"
        >
          <span
            aria-hidden="true"
            className="absolute -inset-0.5 -z-10 animate-pulse rounded-full bg-linear-to-r from-accent to-pink-500"
          />
          <UserRound className="size-5" />
        </button>
      </div>
      <p className="text-center text-small text-text-secondary">{texts.moodHint}</p>
    </div>
  );
}
