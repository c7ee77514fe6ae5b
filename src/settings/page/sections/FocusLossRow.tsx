import { isPhone } from "#/lib/isPhone";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { SwitchRow } from "#/ui/SwitchRow";
import { COVER_GAMES } from "../../coverGames";
import { useSettingsPage } from "../context";
import { blockersOf, type FocusLossField, focusLossPatch, gameOfField } from "./focusLossRule";

const ON_FOCUS_LOSS = {
  de: "bei Fokusverlust",
  en: "on focus loss",
  es: "al perder el foco",
  fr: "à la perte de focus",
  it: "alla perdita di focus",
};

/** A switch for what happens when the window loses the focus. Another one that is on keeps it from going on. */
export function FocusLossRow({ field, name, hint }: { field: FocusLossField; name: string; hint: string }) {
  const { settings, saveSettingsPatch } = useSettingsPage();
  const isOn = settings[field] === true;
  const blockers = blockersOf(field, settings);
  const isBlocked = blockers.length > 0 && !isOn;
  return (
    <div className={classNames(isBlocked && "text-text-secondary")}>
      <SwitchRow
        name={name}
        hint={
          <>
            {hint}
            {blockers.map((blocker) => (
              <BlockedBy key={blocker} field={blocker} />
            ))}
          </>
        }
        checked={isOn}
        disabled={isBlocked}
        onChange={(next) => void saveSettingsPatch(focusLossPatch(field, next))}
      />
    </div>
  );
}

function BlockedBy({ field }: { field: FocusLossField }) {
  const { lang, texts, pageTexts } = useSettingsPage();
  const { lockOnBlur, lockOnAppLeave } = texts.settingsPage.security;
  const game = gameOfField(field);
  const name = game
    ? `${pick(lang, COVER_GAMES[game])} ${pick(lang, ON_FOCUS_LOSS)}`
    : field === "psstOnBlur"
      ? texts.experiments.psstOnBlurTitle
      : isPhone()
        ? lockOnAppLeave
        : lockOnBlur;
  return (
    <span className="mt-1 block text-small text-warning">
      ⚠️ {pageTexts.blockedBefore} &quot;{name}&quot; {pageTexts.blockedAfter}
    </span>
  );
}
