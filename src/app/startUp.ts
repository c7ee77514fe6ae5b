import { syncAvatarUnlocksWithAccount, syncProfileWithAccount } from "#/account/profileSync";
import { refreshKestruneLink } from "#/account/kestrune";
import { AchievementAccountSync } from "#/achievements/accountSync";
import { api } from "#/bridge/api";
import { FEATURES } from "#/lib/config";
import { noteFlag, readFlag, readStoredText } from "#/lib/storage";
import { removeHalfFiles } from "#/platform/share";
import { SeasonIdentitySync, syncSeasonPodiums } from "#/seasons/accountSync";
import { fetchDevVersionConfig } from "#/updates/devBuild/deadline";
import { restoreFontSize } from "./fontSize";

const BETA_TESTER_KEY = "quillaby_beta_tester";

/** Brings the optional account and this device together. */
async function syncWithAccount(): Promise<void> {
  try {
    const session = await api().userAccount.getLocalSession?.();
    if (session?.token) {
      await syncProfileWithAccount({ trigger: "startup" });
      void syncAvatarUnlocksWithAccount();
      void AchievementAccountSync();
      void refreshKestruneLink();
      void SeasonIdentitySync();
    }
    void syncSeasonPodiums();
  } catch (error) {
    console.warn("[ProfileSync] startup pull failed:", error);
  }
}

async function chooseUpdateChannel(): Promise<void> {
  try {
    await api().updater.setPrerelease(readFlag("allow_prerelease_updates"));
  } catch (error) {
    console.error("[App] Failed to set prerelease preference:", error);
  }
}

function welcomeBetaTester(): void {
  if (readStoredText(BETA_TESTER_KEY) === null) noteFlag(BETA_TESTER_KEY);
}

/** The mouse's side buttons would leave a page without saving it. */
function keepMouseFromNavigating(): void {
  const swallow = (event: MouseEvent) => {
    if (event.button !== 3 && event.button !== 4) return;
    event.preventDefault();
    event.stopPropagation();
  };
  for (const name of ["mousedown", "mouseup", "auxclick"] as const)
    document.addEventListener(name, swallow, { capture: true });
}

/** It isn't needed to unlock the journal, so its code comes after the lock screen's. */
async function startSync(): Promise<void> {
  try {
    const { installICloudSync } = await import("#/sync/icloud/icloudSync");
    installICloudSync();
  } catch (error) {
    console.error("[ICloudSync] The sync can't be loaded:", error);
  }
}

/** What runs once, whether or not the journal is opened. Nothing here holds up the lock screen. */
export function startServices(): void {
  restoreFontSize();
  welcomeBetaTester();
  keepMouseFromNavigating();
  void startSync();
  void syncWithAccount();
  void chooseUpdateChannel();
  removeHalfFiles().catch((error: unknown) => console.error("Half an export is still there:", error));
  if (FEATURES.DEV_VERSION_ENABLED) void fetchDevVersionConfig();
}
