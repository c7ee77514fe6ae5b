import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";
import { type OUTFITS, isItemUnlocked } from "../outfits";
import { Choices, OptionButton } from "./choices";
import type { LookTabProps } from "./FaceTab";
import { optionName } from "../optionNames";
import { outfitBadge, outfitLook } from "./outfitLook";
import type { UnlockedItem } from "./unlockedItems";

type Outfit = (typeof OUTFITS)[number];

interface OutfitTabProps extends LookTabProps {
  outfits: readonly Outfit[];
  unlocked: readonly UnlockedItem[];
}

export function OutfitTab({ config, onChange, outfits, unlocked }: OutfitTabProps) {
  const { t } = useLanguage();
  return (
    <Choices label={t("avatarBuilder.outfit")} className="grid grid-cols-3 gap-2.5">
      {outfits.map((outfit) => (
        <OutfitTile
          key={outfit.value}
          outfit={outfit}
          isUnlocked={isItemUnlocked(unlocked, "outfit", outfit.value)}
          isChosen={outfit.value === config.outfit}
          onClick={() => onChange({ ...config, outfit: outfit.value })}
        />
      ))}
    </Choices>
  );
}

interface OutfitTileProps {
  outfit: Outfit;
  isUnlocked: boolean;
  isChosen: boolean;
  onClick: () => void;
}

function OutfitTile({ outfit, isUnlocked, isChosen, onClick }: OutfitTileProps) {
  const { lang } = useLanguage();
  const look = outfitLook(outfit.value);
  const badge = outfitBadge(outfit, isUnlocked);
  return (
    <OptionButton isChosen={isChosen} onClick={onClick} className="relative min-h-20">
      {look && (
        <span
          aria-hidden="true"
          className={classNames("absolute inset-0 rounded-[10px]", look.pulses && "builder-pulse")}
          style={{
            backgroundImage: `linear-gradient(135deg, ${look.hues.map((hue) => hue + (look.pulses ? "4d" : "2e")).join(", ")})`,
            boxShadow: look.glow && `0 0 12px ${look.glow}66`,
          }}
        />
      )}
      <span className="relative">{optionName(lang, outfit.name)}</span>
      {badge && (
        <span aria-hidden="true" className="absolute -top-2 -right-1 font-emoji text-[18px] leading-none">
          {badge}
        </span>
      )}
    </OptionButton>
  );
}
