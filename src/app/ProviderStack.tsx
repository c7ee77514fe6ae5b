import type { ReactNode } from "react";
import { AccountInitProvider } from "#/account/init/AccountInitProvider";
import { FeatureFlagsProvider } from "#/account/featureFlags/FeatureFlagsProvider";
import { NotificationProvider } from "#/account/notifications/NotificationProvider";
import { BetaTesterProvider } from "#/achievements/beta/BetaTesterProvider";
import { LevelProvider } from "#/achievements/level/LevelProvider";
import { RiddleChallengeProvider } from "#/achievements/riddles/RiddleChallengeProvider";
import { AchievementProvider } from "#/achievements/store/AchievementProvider";
import { SoundCloudProvider } from "#/content/music/SoundCloudProvider";
import { SpotifyProvider } from "#/content/music/SpotifyProvider";
import { YouTubeMusicProvider } from "#/content/music/YouTubeMusicProvider";
import { AudioPlaybackProvider } from "#/content/player/AudioPlaybackProvider";
import { AchievementToastProvider } from "#/frame/achievementToast/AchievementToastProvider";
import { ConfirmProvider } from "#/frame/confirm/ConfirmProvider";
import { GreetingOverContext } from "#/frame/popups/context";
import { PopupCoordinatorProvider } from "#/frame/popups/PopupCoordinatorProvider";
import { PopupSchedulerProvider } from "#/frame/popups/PopupSchedulerProvider";
import { TourProvider } from "#/frame/tour/TourProvider";
import { EntriesProvider } from "#/journal/entries/EntriesProvider";
import { SeasonProvider } from "#/seasons/SeasonProvider";

/** Outer to inner: a provider may read those before it. */
const PROVIDERS = [
  AudioPlaybackProvider,
  LevelProvider,
  AchievementToastProvider,
  AchievementProvider,
  EntriesProvider,
  SpotifyProvider,
  SoundCloudProvider,
  YouTubeMusicProvider,
  BetaTesterProvider,
  AccountInitProvider,
  TourProvider,
  PopupSchedulerProvider,
  PopupCoordinatorProvider,
  NotificationProvider,
  SeasonProvider,
  FeatureFlagsProvider,
];

/** Everything that the pages of an open journal share. It starts afresh at each unlock. */
export function ProviderStack({ splashReady, children }: { splashReady: boolean; children: ReactNode }) {
  const stack = PROVIDERS.reduceRight<ReactNode>(
    (inner, Provider) => <Provider>{inner}</Provider>,
    <RiddleChallengeProvider splashReady={splashReady}>
      <ConfirmProvider>{children}</ConfirmProvider>
    </RiddleChallengeProvider>,
  );
  return <GreetingOverContext value={splashReady}>{stack}</GreetingOverContext>;
}
