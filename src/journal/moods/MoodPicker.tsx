import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";
import { type Mood, MOODS } from "../entry";
import { MOOD_LOOKS } from "./moods";

interface MoodPickerProps {
  mood: string | undefined;
  onChoose: (mood: Mood) => void;
  /** Names the group. */
  label: string;
  locked: boolean;
  onLockedClick?: () => void;
}

/** On a phone two rows stand in the middle, five moods and four; a wide window has room for one. */
const ROWS = [MOODS.slice(0, 5), MOODS.slice(5)];

/** How the day felt. A chip shows its name when it is chosen or pointed at. */
export function MoodPicker({ mood, onChoose, label, locked, onLockedClick }: MoodPickerProps) {
  return (
    <div
      role="group"
      aria-label={label}
      className={classNames("flex flex-col md:flex-row md:flex-wrap", locked ? "gap-1" : "gap-2")}
    >
      {ROWS.map((moods) => (
        <div
          key={moods[0]}
          className={classNames("flex justify-center md:contents", locked ? "gap-1" : "gap-1.5")}
        >
          {moods.map((value) => (
            <MoodChip
              key={value}
              value={value}
              isChosen={value === mood}
              isLocked={locked}
              onClick={() => (locked ? onLockedClick?.() : onChoose(value))}
            />
          ))}
        </div>
      ))}
    </div>
  );
}

interface MoodChipProps {
  value: Mood;
  isChosen: boolean;
  isLocked: boolean;
  onClick: () => void;
}

function MoodChip({ value, isChosen, isLocked, onClick }: MoodChipProps) {
  const { t } = useLanguage();
  const name = t(`moods.${value}`);
  const { emoji, chip } = MOOD_LOOKS[value];
  return (
    <button
      type="button"
      aria-label={name}
      aria-pressed={isChosen}
      aria-disabled={isLocked}
      onClick={onClick}
      className={classNames(
        "group flex min-w-0 items-center justify-center rounded-full transition-all duration-250",
        // Whoever reads looks at the words: what was to choose from steps back.
        isLocked ? "h-7.5 cursor-not-allowed px-1.5" : "h-11 border px-2.75 active:scale-95",
        // On the smallest phones the others make room for its name.
        isChosen && "shrink-0",
        isChosen && !isLocked
          ? `bg-black bg-linear-135 text-white shadow-[0_6px_20px_var(--tw-shadow-color)] ${chip}`
          : "border-transparent bg-field text-text-secondary in-data-[theme=light]:border-line",
        // Whoever reads looks for the one that was chosen.
        isLocked && !isChosen && "opacity-50 grayscale",
      )}
    >
      <span
        aria-hidden="true"
        className={classNames(
          "grid w-5 shrink-0 place-items-center font-emoji leading-none",
          isLocked ? "text-[16px]" : "text-[20px]",
        )}
      >
        {emoji}
      </span>
      <span
        aria-hidden="true"
        className={classNames(
          "grid transition-[grid-template-columns] duration-300 ease-calm",
          isChosen ? "grid-cols-[1fr]" : "grid-cols-[0fr]",
          !isLocked && "md:group-hover:grid-cols-[1fr] md:group-focus-visible:grid-cols-[1fr]",
        )}
      >
        <span className="min-w-0 overflow-hidden text-label font-semibold whitespace-nowrap">
          <span className="pl-2">{name}</span>
        </span>
      </span>
    </button>
  );
}
