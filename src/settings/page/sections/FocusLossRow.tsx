import { isPhone } from "#/lib/isPhone";
import { classNames } from "#/ui/classNames";
import { SwitchRow } from "#/ui/SwitchRow";
import {
  coverGameName,
  lockOnBlurConflictHint,
  otherOptionConflictHint,
} from "../../focusLoss/focusLossTexts";
import { useSettingsPage } from "../context";
import { blockersOf, type FocusLossField, focusLossPatch, gameOfField } from "./focusLossRule";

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
  const { lang, texts } = useSettingsPage();
  const game = gameOfField(field);
  const name = game ? coverGameName(lang, false, game) : texts.experiments.psstOnBlurTitle;
  return (
    <span className="mt-1 block text-small text-warning">
      {field === "logoutOnBlur"
        ? lockOnBlurConflictHint(lang, isPhone())
        : otherOptionConflictHint(lang, name)}
    </span>
  );
}
