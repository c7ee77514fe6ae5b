import { Clock, Lightbulb, Moon } from "lucide-react";
import { useId, useState } from "react";
import { useAppMode } from "#/frame/appMode/context";
import { useLanguage } from "#/i18n/context";
import { readFlag } from "#/lib/storage";
import { fill, pick } from "#/lib/text";
import { useInterval } from "#/lib/useInterval";
import { classNames } from "#/ui/classNames";
import { EyeOffIcon } from "#/ui/icons";
import { isEveningTime, isOptionalQuestionLocked } from "../../moods/evening";
import { questionText } from "../../questions/questions";
import { useJournalPage } from "../context";
import { EVENING_ASKED_KEY } from "../dialogs/EveningReminderQuestion";
import { AnswerArea, AnswerField, AnswerLabel } from "./AnswerField";

const HIDE = { de: "Ausblenden", en: "Hide", es: "Ocultar", fr: "Masquer", it: "Nascondi" };

const EVENING_CHECK_MS = 5000;

/** The evening in small questions. */
export function GratitudeForm() {
  const { lang, t } = useLanguage();
  const page = useJournalPage();
  const { change, reflectionQuestion } = page;
  const isEvening = isEveningTime(page.entryDate);
  // Whoever leaves the form open in the morning finds it ready in the evening.
  const [, setEvening] = useState(isEvening);
  useInterval(() => setEvening(isEveningTime(page.entryDate)), EVENING_CHECK_MS);

  return (
    <section
      aria-label={t("journal.quillaby.header")}
      className="flex flex-col gap-6 md:rounded-card md:border md:border-line md:bg-card md:p-7 md:shadow-card"
    >
      <div className="text-center">
        <h2 className="eyebrow">{t("journal.quillaby.header")}</h2>
        <p className="mt-1 text-label text-text-tertiary">{t("journal.quillaby.desc")}</p>
      </div>
      <GratitudeList />
      <AnswerField
        kind="goodDay"
        label={t(isEvening ? "journal.quillaby.goodDayLabelEvening" : "journal.quillaby.goodDayLabel")}
        placeholder={t("journal.quillaby.goodDayPlaceholder")}
        value={page.goodDay}
        onChange={(goodDay) => change({ goodDay })}
      />
      {reflectionQuestion && page.showReflectionQuestion && (
        <AnswerField
          kind="question"
          isTall
          label={
            <>
              <Lightbulb aria-hidden="true" className="mt-0.5 size-5 shrink-0 text-warm" />
              {questionText(lang, reflectionQuestion)}
            </>
          }
          action={
            <button
              type="button"
              aria-label={pick(lang, HIDE)}
              title={pick(lang, HIDE)}
              onClick={() => page.show({ hideQuestionDialogOpen: true })}
              className="-my-2.5 -mr-3 grid size-11 shrink-0 place-items-center rounded-full text-text-tertiary hover:text-text-primary"
            >
              <EyeOffIcon />
            </button>
          }
          placeholder={t("journal.quillaby.reflectionPlaceholder")}
          value={page.reflectionAnswer}
          onChange={(reflectionAnswer) => change({ reflectionAnswer })}
        />
      )}
      <AnswerField
        kind="affirmation"
        label={t("journal.quillaby.affirmationLabel")}
        placeholder={t("journal.quillaby.affirmationPlaceholder")}
        value={page.affirmation}
        onChange={(affirmation) => change({ affirmation })}
      />
      <OptionalQuestion number={1} timeOfDay="any" />
      <OptionalQuestion number={2} timeOfDay="any" />
      <EveningField name="goodDeed" />
      <EveningField name="learned" />
      <EveningField name="highlight" />
      <OptionalQuestion number={1} timeOfDay="evening" />
      <OptionalQuestion number={2} timeOfDay="evening" />
    </section>
  );
}

function GratitudeList() {
  const { t } = useLanguage();
  const { gratitudeItems, changeGratitudeItem } = useJournalPage();
  const id = useId();
  return (
    <div role="group" aria-labelledby={id}>
      <AnswerLabel id={id}>
        {fill(t("journal.quillaby.countLabel"), { count: gratitudeItems.length })}
      </AnswerLabel>
      <div className="flex flex-col gap-2">
        {gratitudeItems.map((text, i) => {
          const placeholder = fill(t("journal.quillaby.gratitudePlaceholder"), { i: i + 1 });
          return (
            <AnswerArea
              // The fields have no names but their places.
              // oxlint-disable-next-line react/no-array-index-key
              key={i}
              kind="gratitude"
              label={placeholder}
              placeholder={placeholder}
              value={text}
              onChange={(next) => changeGratitudeItem(i, next)}
            />
          );
        })}
      </div>
    </div>
  );
}

/** A question that only the evening can answer. Until then it says when to come back. */
function EveningField({ name }: { name: "goodDeed" | "learned" | "highlight" }) {
  const { t } = useLanguage();
  const { isQuillabyMode } = useAppMode();
  const page = useJournalPage();
  const label = t(`journal.quillaby.${name}Label`);
  if (!isQuillabyMode || isEveningTime(page.entryDate)) {
    return (
      <AnswerField
        kind={name}
        label={label}
        placeholder={t(`journal.quillaby.${name}Placeholder`)}
        value={page[name]}
        onChange={(text) => page.change({ [name]: text })}
      />
    );
  }
  const wasAsked = readFlag(EVENING_ASKED_KEY);
  return (
    <div>
      <AnswerLabel>{label}</AnswerLabel>
      <button
        type="button"
        aria-disabled={wasAsked}
        onClick={() => {
          if (!wasAsked) page.show({ eveningReminderPromptOpen: true });
        }}
        className={classNames(
          "flex min-h-15 w-full items-center justify-center gap-2 rounded-control border border-dashed border-line text-label text-text-tertiary transition duration-150",
          wasAsked ? "cursor-not-allowed" : "hover:ring-2 hover:ring-accent-text/40",
        )}
      >
        <Clock aria-hidden="true" className="size-4" />
        {t(`journal.quillaby.${name}Disabled`)}
      </button>
    </div>
  );
}

const OPTIONAL_LABELS = {
  de: "Optional Frage",
  en: "Optional question",
  es: "Pregunta opcional",
  fr: "Question facultative",
  it: "Domanda facoltativa",
};

/** One of the two questions of the user's own. It stands where its time of day puts it. */
function OptionalQuestion({ number, timeOfDay }: { number: 1 | 2; timeOfDay: "any" | "evening" }) {
  const { lang, t } = useLanguage();
  const page = useJournalPage();
  const hintId = useId();
  if (!page[`optional${number}Enabled`] || page[`optional${number}TimeOfDay`] !== timeOfDay) return null;

  const text = page[`optional${number}Text`];
  const name = `optional${number}Answer` as const;
  const isLocked = isOptionalQuestionLocked({ timeOfDay }, page.entryDate);
  return (
    <AnswerField
      kind="gratitude"
      label={text || `${pick(lang, OPTIONAL_LABELS)} ${number}`}
      placeholder={text || t("journal.quillaby.optionalAnswerPlaceholder")}
      disabled={isLocked}
      describedBy={isLocked ? hintId : undefined}
      value={page[name]}
      onChange={(answer) => page.change({ [name]: answer })}
    >
      {isLocked && (
        <p id={hintId} className="mt-1.5 flex items-center gap-1.5 text-small text-text-tertiary">
          <Moon aria-hidden="true" className="size-3.5" />
          {t("journal.quillaby.eveningFieldLockedHint")}
        </p>
      )}
    </AnswerField>
  );
}
