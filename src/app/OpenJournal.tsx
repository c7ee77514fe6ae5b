import { AudioMiniPlayer } from "#/content/player/AudioMiniPlayer";
import { AchievementToastFeed } from "#/achievements/toast/AchievementToastFeed";
import { SplashScreen } from "#/frame/splash/SplashScreen";
import { useHeldTurns } from "#/frame/turns/useTurn";
import { sendWindowEvent } from "#/lib/events";
import { useStore } from "#/lib/store";
import { OtaUpdateBanner } from "#/updates/bundle/OtaUpdateBanner";
import { AppRoutes } from "./AppRoutes";
import type { JournalStore } from "./journalState";
import { ProviderStack } from "./ProviderStack";
import { useGamePicker } from "./useGamePicker";

/**
 * The open journal: what its pages share, the pages (their addresses stand in `AppRoutes`), and what floats
 * above every page. It comes as a script of its own, is fetched while the lock screen stands, and goes
 * whole when the journal closes.
 */
export function OpenJournal({ journal }: { journal: JournalStore }) {
  const { showSplash, userName } = useStore(journal);

  useGamePicker(journal, !showSplash);
  useHeldTurns("greeting", showSplash);

  return (
    <ProviderStack splashReady={!showSplash}>
      {showSplash && (
        <SplashScreen
          userName={userName}
          isFirstTime={!userName}
          onComplete={() => completeSplash(journal)}
        />
      )}
      <AppRoutes />
      <AudioMiniPlayer />
      {!showSplash && <AchievementToastFeed />}
      {!showSplash && <OtaUpdateBanner />}
    </ProviderStack>
  );
}

function completeSplash(journal: JournalStore): void {
  journal.set({ showSplash: false });
  sendWindowEvent("splash:completed");
}
