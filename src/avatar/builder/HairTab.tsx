import { useLanguage } from "#/i18n/context";
import { HAIR_COLORS } from "../catalogue";
import { Choices, OptionButtons, Swatches } from "./choices";
import type { LookTabProps } from "./FaceTab";
import { hairStylesFor } from "./looks";

export function HairTab({ config, onChange }: LookTabProps) {
  const { t } = useLanguage();
  return (
    <>
      <Choices label={t("avatarBuilder.hairStyle")} className="grid grid-cols-3 gap-2">
        <OptionButtons
          options={hairStylesFor(config.gender)}
          chosen={config.hairStyle}
          onChoose={(hairStyle) => onChange({ ...config, hairStyle })}
        />
      </Choices>
      <Choices
        label={t("avatarBuilder.hairColor")}
        className="grid grid-cols-[repeat(auto-fill,44px)] gap-2 sm:grid-cols-[repeat(8,44px)]"
      >
        <Swatches
          options={HAIR_COLORS}
          chosen={config.hairColor}
          onChoose={(hairColor) => onChange({ ...config, hairColor })}
        />
      </Choices>
    </>
  );
}
