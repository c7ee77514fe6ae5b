import { api } from "#/bridge/api";
import { useLanguage } from "#/i18n/context";
import { isPhone } from "#/lib/isPhone";
import { BiometricUnlockSettings } from "#/security/settings/BiometricUnlockSettings";
import { PasskeySettings } from "#/security/settings/PasskeySettings";
import { PatternLockSettings } from "#/security/settings/PatternLockSettings";
import { TwoFactorButton } from "#/security/settings/TwoFactorButton";
import { Button } from "#/ui/Button";
import { useSettingsPage } from "../context";
import { LabelledRow, NumberField, Rows, SettingSwitch } from "../rows";
import { FocusLossRow } from "./FocusLossRow";

/** When the journal locks, and what opens it. */
export function SecuritySection() {
  const { lang, texts, settings, saveSettingsPatch, openDialog, hasPatternLock, refreshLocks } =
    useSettingsPage();
  const { t } = useLanguage();
  const { security } = texts.settingsPage;
  return (
    <Rows>
      {!isPhone() && <MediaFolderRow />}
      {!isPhone() && (
        <SettingSwitch
          field="logoutOnMinimize"
          name={security.lockOnMinimize}
          hint={security.lockOnMinimizeDesc}
        />
      )}
      <FocusLossRow
        field="logoutOnBlur"
        name={isPhone() ? security.lockOnAppLeave : security.lockOnBlur}
        hint={isPhone() ? security.lockOnAppLeaveDesc : security.lockOnBlurDesc}
      />
      <SettingSwitch
        field="locationFeatureEnabled"
        name={security.locationFeature}
        hint={security.locationFeatureDesc}
      />
      <BiometricUnlockSettings lang={lang} onPasswordRequired={() => openDialog({ kind: "biometrics" })} />
      <LabelledRow name={security.twoFactorTitle} hint={security.twoFactorDesc}>
        <TwoFactorButton hasPatternLock={hasPatternLock} />
      </LabelledRow>
      <LabelledRow name={security.passkeysTitle} hint={security.passkeysDesc} isWide>
        <PasskeySettings lang={lang} />
      </LabelledRow>
      <LabelledRow name={t("patternLock.title")} hint={t("patternLock.description")} isWide>
        <PatternLockSettings hasPatternLock={hasPatternLock} onRefresh={() => void refreshLocks()} />
      </LabelledRow>
      <SettingSwitch
        field="autoLogoutEnabled"
        name={security.autoLogout}
        hint={
          <>
            {security.autoLogoutDesc}
            <span className="mt-1 block font-semibold">
              {settings.autoLogoutEnabled ? security.enabled : security.disabled}
            </span>
          </>
        }
      />
      <LabelledRow name={security.autoLogoutMinutes} hint={security.autoLogoutMinutesDesc}>
        <NumberField
          label={security.autoLogoutMinutes}
          unit={security.minutesOfInactivity}
          value={settings.autoLogoutMinutes}
          onChange={(autoLogoutMinutes) => void saveSettingsPatch({ autoLogoutMinutes })}
        />
      </LabelledRow>
      <SettingSwitch
        field="loginLockoutEnabled"
        name={security.loginLockoutTitle}
        hint={security.loginLockoutDesc}
      />
      <div>
        <Button look="quiet" className="w-full" onClick={() => openDialog({ kind: "changePassword" })}>
          {texts.security.changePassword}
        </Button>
      </div>
    </Rows>
  );
}

function MediaFolderRow() {
  const { texts, stats, showPageMessage } = useSettingsPage();
  const { security } = texts;
  const hasMedia = (stats?.mediaFileCount ?? 0) > 0;
  const open = async () => {
    try {
      const answer = await api().files.openMediaFolder?.();
      if (answer?.ok) showPageMessage(security.openSuccess);
    } catch (error) {
      console.error("Open media folder error", error);
    }
  };
  return (
    <LabelledRow
      name={security.openMediaTitle}
      hint={hasMedia ? security.openMediaDesc : security.mediaNotFound}
    >
      <Button look="quiet" disabled={!hasMedia} onClick={() => void open()}>
        {security.openButton}
      </Button>
    </LabelledRow>
  );
}
