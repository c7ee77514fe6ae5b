import { useEffect, useState } from "react";
import { useBuildFeatures } from "#/app/buildFeatures";
import { useAppMode } from "#/frame/appMode/context";
import { sendWindowEvent, useWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import { readFlag, setFlag } from "#/lib/storage";
import { SwitchRow } from "#/ui/SwitchRow";
import { COVER_GAME_IDS, coverGameField } from "../../coverGames";
import {
  coverGameDescription,
  coverGameDescriptionInWindow,
  coverGameLabel,
} from "../../focusLoss/focusLossTexts";
import { useSettingsPage } from "../context";
import { Rows } from "../rows";
import { Badge } from "./Badge";
import { FocusLossRow } from "./FocusLossRow";
import { PrereleaseRow } from "./PrereleaseRow";

/** What hides the journal when somebody looks away, and what isn't finished yet. */
export function ExperimentsSection({ inWindow = false }: { inWindow?: boolean }) {
  const { lang, texts, pageTexts } = useSettingsPage();
  const { experiments } = texts;
  // A window speaks as on the desktop.
  const onPhone = isPhone() && !inWindow;
  const { isFeatureEnabled } = useBuildFeatures();
  return (
    <Rows>
      <SwitchRow
        name={
          <>
            {experiments.psstTitle}
            <Badge>{pageTexts.disabled}</Badge>
          </>
        }
        hint={experiments.psstDesc}
        checked={false}
        disabled
        onChange={() => undefined}
      />
      {!isPhone() && (
        <FocusLossRow
          field="psstOnBlur"
          name={experiments.psstOnBlurTitle}
          hint={experiments.psstOnBlurDesc}
        />
      )}
      {COVER_GAME_IDS.map((game) => (
        <FocusLossRow
          key={game}
          field={coverGameField(game)}
          name={coverGameLabel(lang, onPhone, game)}
          hint={
            inWindow ? coverGameDescriptionInWindow(lang, game) : coverGameDescription(lang, onPhone, game)
          }
        />
      ))}
      <BoredomRow isAlwaysUsable={inWindow} />
      {isFeatureEnabled("AUTO_UPDATER") && <PrereleaseRow />}
    </Rows>
  );
}

function BoredomRow({ isAlwaysUsable }: { isAlwaysUsable: boolean }) {
  const { texts, sayNotSaved } = useSettingsPage();
  const { experiments } = texts;
  const { isMinimalMode } = useAppMode();
  const [isOff, setIsOff] = useState(() => readFlag("boredom_modal_disabled"));
  const read = () => setIsOff(readFlag("boredom_modal_disabled"));
  useWindowEvent("boredom-modal-disabled", read);
  useEffect(() => {
    window.addEventListener("storage", read);
    return () => window.removeEventListener("storage", read);
  }, []);
  return (
    <SwitchRow
      name={experiments.disableBoredomModalTitle}
      hint={experiments.disableBoredomModalDesc}
      checked={isOff}
      disabled={isMinimalMode && !isAlwaysUsable}
      onChange={(next) => {
        try {
          setFlag("boredom_modal_disabled", next);
        } catch {
          return sayNotSaved();
        }
        sendWindowEvent("boredom-modal-disabled");
      }}
    />
  );
}
