import { SwitchRow } from "#/ui/SwitchRow";
import { Button } from "#/ui/Button";
import { TimeOfDayToggle } from "./TimeOfDayToggle";
import { useSettingsPage } from "../context";
import { LabelledRow, Rows, Select, SettingSwitch } from "../rows";

const COUNTS = [3, 4, 5, 6, 7, 8, 9];

/** What the gratitude form asks, and the quotes that go with it. */
export function GratitudeSection() {
  const { texts, settings, saveSettingsPatch } = useSettingsPage();
  const { quillaby } = texts;
  return (
    <Rows>
      <div>
        <Heading name={quillaby.reflectionQuestionTitle} hint={quillaby.reflectionQuestionDesc} />
        <SettingSwitch field="showReflectionQuestion" name={quillaby.reflectionQuestionEnable} />
      </div>
      <LabelledRow name={quillaby.countLabel} hint={quillaby.countDesc}>
        <Select
          label={quillaby.countLabel}
          value={settings.quillabyCount}
          options={COUNTS.map((count) => [count, `${count} ${texts.settingsPage.security.fields}`])}
          onChange={(count) => void saveSettingsPatch({ quillabyCount: Number(count) })}
        />
      </LabelledRow>
      <div>
        <Heading name={quillaby.optionalTitle} hint={quillaby.optionalDesc} />
        <div className="grid gap-6 lg:grid-cols-2">
          <OptionalQuestion number={1} />
          <OptionalQuestion number={2} />
        </div>
        <p className="mt-3 text-small text-text-tertiary">{quillaby.timeOfDayDesc}</p>
      </div>
      <QuotesBlock />
    </Rows>
  );
}

const Heading = ({ name, hint }: { name: string; hint: string }) => (
  <div className="mb-3">
    <p className="font-semibold">{name}</p>
    <p className="text-label text-text-secondary">{hint}</p>
  </div>
);

function OptionalQuestion({ number }: { number: 1 | 2 }) {
  const { texts, settings, saveSettingsPatch } = useSettingsPage();
  const { quillaby } = texts;
  const { security } = texts.settingsPage;
  const field = `quillabyOptional${number}` as const;
  return (
    <div className="flex flex-col gap-3">
      <SwitchRow
        name={quillaby[`optional${number}Enable`]}
        hint={security.questionEnabledDesc}
        checked={settings[`${field}Enabled`] === true}
        onChange={(isOn) => void saveSettingsPatch({ [`${field}Enabled`]: isOn })}
      />
      <input
        type="text"
        className="field min-h-11"
        aria-label={quillaby[`optional${number}Enable`]}
        placeholder={security[`questionPlaceholder${number}`]}
        value={settings[`${field}Text`]}
        onChange={(event) => void saveSettingsPatch({ [`${field}Text`]: event.target.value })}
      />
      <TimeOfDayToggle
        label={quillaby.timeOfDayLabel}
        labelAny={quillaby.timeOfDayAny}
        labelEvening={quillaby.timeOfDayEvening}
        value={settings[`${field}TimeOfDay`]}
        onChange={(timeOfDay) => void saveSettingsPatch({ [`${field}TimeOfDay`]: timeOfDay })}
      />
    </div>
  );
}

function QuotesBlock() {
  const { texts, pageTexts, settings, quotesText, editQuotes, saveQuotes, showPageMessage } =
    useSettingsPage();
  const { quillaby, experiments } = texts;
  const save = async () => {
    if (await saveQuotes()) showPageMessage(pageTexts.quotesSaved);
  };
  return (
    <div className="flex flex-col gap-3">
      <Heading name={quillaby.quotesLabel} hint={quillaby.quotesDesc} />
      <SettingSwitch
        field="enableCustomQuotes"
        name={experiments.enableCustomQuotesTitle}
        hint={experiments.enableCustomQuotesDesc}
      />
      {settings.enableCustomQuotes ? (
        <>
          <textarea
            autoComplete="off"
            rows={11}
            className="field"
            aria-label={quillaby.quotesLabel}
            placeholder={quillaby.quotesPlaceholder}
            value={quotesText}
            onChange={(event) => editQuotes(event.target.value)}
          />
          <Button className="self-end" onClick={() => void save()}>
            {quillaby.saveQuotes}
          </Button>
        </>
      ) : (
        <p className="text-label text-text-tertiary">{experiments.enableCustomQuotesHint}</p>
      )}
    </div>
  );
}
