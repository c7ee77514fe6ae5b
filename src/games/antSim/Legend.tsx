import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { COLORS } from "./drawSandbox";
import { ANT_LEVELS } from "./tables";
import { ANT_TEXTS } from "./texts";

export function Legend() {
  const { lang, t } = useLanguage();
  const texts = pick(lang, ANT_TEXTS);
  return (
    <div className="grid gap-1 text-tiny text-text-secondary">
      <p className="flex flex-wrap justify-center gap-x-3">
        <Dot color={COLORS.nest}>{t("games.antSim.nest")}</Dot>
        <Dot color={COLORS.food}>{t("games.antSim.foodSource")}</Dot>
        <Dot color={COLORS.searching}>{t("games.antSim.antSearching")}</Dot>
        <Dot color={COLORS.carrying}>{t("games.antSim.antWithFood")}</Dot>
        <Dot color={COLORS.foodTrail}>{t("games.antSim.foodTrail")}</Dot>
        <Dot color={COLORS.homeTrail}>{t("games.antSim.homeTrail")}</Dot>
      </p>
      <p className="flex flex-wrap justify-center gap-x-3">
        <span>{texts.legend}</span>
        {ANT_LEVELS.map(({ from, name, color }) => (
          <Dot key={name} color={color}>
            {from}+ {texts.levels[name]}
          </Dot>
        ))}
      </p>
    </div>
  );
}

const Dot = ({ color, children }: { color: string; children: React.ReactNode }) => (
  <span className="inline-flex items-center gap-1 whitespace-nowrap">
    <i className="size-2 rounded-full forced-color-adjust-none" style={{ backgroundColor: color }} />
    {children}
  </span>
);
