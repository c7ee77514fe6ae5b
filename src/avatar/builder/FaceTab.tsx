import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { SwitchRow } from "#/ui/SwitchRow";
import { type AvatarConfig, EYE_COLORS, SKIN_TONES } from "../catalogue";
import { Choices, OptionButton, OptionButtons, Swatches } from "./choices";
import { OFFERED_EYES, OFFERED_MOUTHS, withGender } from "./looks";
import { BUILDER_TEXTS } from "./texts";

export interface LookTabProps {
  config: AvatarConfig;
  onChange: (config: AvatarConfig) => void;
}

export function FaceTab({ config, onChange }: LookTabProps) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, BUILDER_TEXTS);
  const { gender, skinTone, eyes, eyeColor, mouth, autoMood = false } = config;
  const labelled = (label: string) => (autoMood ? `${label} ${texts.auto}` : label);
  return (
    <>
      <Choices label={t("avatarBuilder.gender")} className="grid grid-cols-2 gap-2.5">
        {(["female", "male"] as const).map((id) => (
          <OptionButton key={id} isChosen={id === gender} onClick={() => onChange(withGender(config, id))}>
            {texts[id]}
          </OptionButton>
        ))}
      </Choices>
      <Choices label={t("avatarBuilder.skinTone")} className="flex flex-wrap gap-2">
        <Swatches
          options={SKIN_TONES}
          chosen={skinTone}
          onChoose={(value) => onChange({ ...config, skinTone: value })}
        />
      </Choices>
      <div className="rounded-control border border-line bg-accent-muted px-4 py-3">
        <SwitchRow
          name={texts.autoMood}
          hint={
            <>
              <p>{texts.autoMoodHint}</p>
              {autoMood && <p className="mt-1 font-semibold">{texts.autoMoodOn}</p>}
            </>
          }
          checked={autoMood}
          onChange={(isOn) => onChange({ ...config, autoMood: isOn })}
        />
      </div>
      <Choices
        label={labelled(t("avatarBuilder.eyeShape"))}
        isOff={autoMood}
        className="grid grid-cols-4 gap-2"
      >
        <OptionButtons
          options={OFFERED_EYES}
          chosen={eyes}
          onChoose={(value) => onChange({ ...config, eyes: value })}
        />
      </Choices>
      <Choices label={t("avatarBuilder.eyeColor")} className="flex flex-wrap gap-2">
        <Swatches
          options={EYE_COLORS}
          chosen={eyeColor}
          onChoose={(value) => onChange({ ...config, eyeColor: value })}
        />
      </Choices>
      <Choices
        label={labelled(t("avatarBuilder.mouthShape"))}
        isOff={autoMood}
        className="grid grid-cols-4 gap-2"
      >
        <OptionButtons
          options={OFFERED_MOUTHS}
          chosen={mouth}
          onChoose={(value) => onChange({ ...config, mouth: value })}
        />
      </Choices>
    </>
  );
}
