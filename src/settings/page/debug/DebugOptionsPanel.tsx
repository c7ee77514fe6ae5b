import { useLevel } from "#/achievements/level/context";
import { currentPeriodInfo } from "#/lib/dates";
import { sendWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { useSettingsPage } from "../context";
import { AchievementCard } from "./AchievementCard";
import { BetaProgramResetCard } from "./BetaProgramResetCard";
import {
  handleCleanupSafe,
  handleDeleteTestEntries,
  handlePopulateTestEntries,
  handleResetICloudSync,
  handleResetLevel,
  handleResetReflectionPrompt,
  handleResetTour,
  handleShowDatabaseInfo,
  handleVacuumDatabase,
} from "./debugActions";
import { DebugCard } from "./DebugCard";
import { type DebugTexts, debugTexts } from "./debugTexts";
import { AutoLogoutTimer, PopupTimers } from "./timerViews";
import type { DebugTimers } from "./useDebugTimers";
import { XPCard } from "./XPCard";

/** Tools for developers and testers, a card for each. */
export function DebugOptionsPanel({ timers }: { timers: DebugTimers }) {
  const { lang } = useSettingsPage();
  const texts = debugTexts(lang);
  const { refreshLevel } = useLevel();
  return (
    <section aria-label={texts.title} className="card flex flex-col gap-4 p-5">
      <h2>{texts.title}</h2>
      {!isPhone() && (
        <DebugCard title={texts.sync} note={texts.syncNote}>
          <Button look="danger" onClick={() => void handleResetICloudSync(texts)}>
            🗑️ {texts.resetSync}
          </Button>
        </DebugCard>
      )}
      <DebugCard title={texts.reflections}>
        <ReflectionTestButtons texts={texts} />
      </DebugCard>
      <DebugCard title={texts.games}>
        <Button look="quiet" onClick={() => sendWindowEvent("open:vivera2")}>
          🐜 VivEra 2 - Colony Wars
        </Button>
      </DebugCard>
      <SpotifyDemo texts={texts} />
      <DebugCard title="Auto-logout Timer">
        <AutoLogoutTimer texts={texts} info={timers.autoLogout} />
      </DebugCard>
      <DebugCard title={texts.resetLevelTitle}>
        <Button look="quiet" onClick={() => void handleResetLevel(texts, refreshLevel)}>
          🔄 {texts.resetLevel}
        </Button>
      </DebugCard>
      <BetaProgramResetCard lang={lang} />
      <XPCard texts={texts} />
      <DebugCard title={texts.testEntries} note={texts.testEntriesNote}>
        <div className="pairs">
          <Button look="quiet" onClick={() => void handlePopulateTestEntries(texts)}>
            📝 {texts.generate}
          </Button>
          <Button look="quiet" onClick={() => void handleDeleteTestEntries(texts)}>
            🗑️ {texts.delete}
          </Button>
        </div>
      </DebugCard>
      <AchievementCard texts={texts} />
      <DebugCard title={texts.popups}>
        <PopupTimers dueTimes={timers.dueTimes} />
        <p className="text-small text-text-secondary">{texts.popupsNote}</p>
        <Button look="quiet" onClick={() => handleResetTour(texts)}>
          🔄 {texts.resetPopups}
        </Button>
      </DebugCard>
      <DebugCard title={texts.database}>
        <div className="flex flex-wrap gap-3">
          <Button look="quiet" onClick={() => void handleShowDatabaseInfo()}>
            📊 DB Info
          </Button>
          <Button look="quiet" onClick={() => void handleCleanupSafe(texts)}>
            🧹 {texts.cleanSafe}
          </Button>
          <Button look="quiet" onClick={() => void handleVacuumDatabase(texts)}>
            ⚡ {texts.optimize}
          </Button>
        </div>
      </DebugCard>
      <DebugCard title="LocalStorage (Debug)" note={texts.resetPromptNote}>
        <Button look="quiet" onClick={() => handleResetReflectionPrompt(texts)}>
          {texts.resetPrompt}
        </Button>
      </DebugCard>
    </section>
  );
}

function ReflectionTestButtons({ texts }: { texts: DebugTexts }) {
  const open = (type: "monthly" | "weekly") => {
    const { month, week, weekStart } = currentPeriodInfo();
    sendWindowEvent(
      "navigate:reflection",
      type === "monthly" ? { type, period: month } : { type, period: week, weekStart },
    );
  };
  return (
    <div className="flex flex-wrap gap-3">
      <Button look="quiet" onClick={() => open("monthly")}>
        📊 {texts.monthly}
      </Button>
      <Button look="quiet" onClick={() => open("weekly")}>
        📅 {texts.weekly}
      </Button>
    </div>
  );
}

function SpotifyDemo({ texts }: { texts: DebugTexts }) {
  const { settings, saveSettingsPatch } = useSettingsPage();
  const isOn = settings.spotifyDemoMode === true;
  return (
    <DebugCard title="Spotify Demo" note={texts.spotifyNote}>
      <div className="pairs">
        <Button
          look="quiet"
          aria-pressed={isOn}
          className={classNames(isOn && "border-success text-success")}
          onClick={() => void saveSettingsPatch({ spotifyEnabled: true, spotifyDemoMode: true })}
        >
          🎵 Demo AN
        </Button>
        <Button
          look="quiet"
          aria-pressed={!isOn}
          className={classNames(!isOn && "border-danger text-danger")}
          onClick={() => void saveSettingsPatch({ spotifyDemoMode: false })}
        >
          Demo AUS
        </Button>
      </div>
    </DebugCard>
  );
}
