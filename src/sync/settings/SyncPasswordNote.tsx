import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { isICloudSyncEnabled } from "../icloud/icloudSync";
import { ICLOUD_PANEL_TEXTS } from "./panelTexts";

/** Stands where the journal's password is changed: the sync's stays. */
export function SyncPasswordNote() {
  const { lang } = useLanguage();
  if (!isICloudSyncEnabled()) return null;
  return <p className="text-label text-text-secondary">{pick(lang, ICLOUD_PANEL_TEXTS).keepsPassword}</p>;
}
