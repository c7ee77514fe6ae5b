import { Trash2, TriangleAlert, Zap } from "lucide-react";
import { useTour } from "#/frame/tour/context";
import { useLanguage } from "#/i18n/context";
import { isPhone } from "#/lib/isPhone";
import { getStoredOtaBundleVersion } from "#/platform/otaUpdater";
import { Button } from "#/ui/Button";
import { AppLogoIcon } from "../../icons";
import { useSettingsPage } from "../context";

const inMegabytes = (bytes: number) => `${(bytes / 1024 / 1024).toFixed(2)} MB`;

/** Which Quillaby this is, and how much room it takes. The list also offers to delete everything. */
export function AboutSection({ inWindow = false }: { inWindow?: boolean }) {
  const { texts, pageTexts, version, stats, refreshStorageStats, showPageMessage, openCategory } =
    useSettingsPage();
  const { t } = useLanguage();
  const { startTour } = useTour();
  const { about } = texts;

  const refresh = async () => {
    try {
      await refreshStorageStats();
      showPageMessage(about.statsRefreshed);
    } catch {
      showPageMessage(about.statsRefreshFailed, "error");
    }
  };
  const restartTour = () => {
    if (isPhone()) return showPageMessage(pageTexts.tourNeedsDesktop, "info");
    startTour();
    if (inWindow) openCategory(null);
  };
  const figures = [
    [about.dbSizeLabel, stats ? inMegabytes(stats.dbSizeBytes) : "-"],
    [about.mediaFilesLabel, stats ? `${stats.mediaFileCount} (${inMegabytes(stats.mediaSizeBytes)})` : "-"],
  ] as const;

  return (
    <div className="flex flex-col items-center text-center">
      <AppLogoIcon className="size-10 text-accent-text" />
      <p className="mt-3 text-title font-bold">Quillaby</p>
      <p className="text-label text-text-secondary">
        {about.version} {version || "1.0.0"}
      </p>
      {isPhone() && !inWindow && (
        <p className="font-mono text-small text-text-tertiary">Bundle {getStoredOtaBundleVersion() ?? "-"}</p>
      )}
      <p className="mt-2 text-text-secondary">{about.brand}</p>
      <p className="mt-1 text-label text-text-secondary">{t("login.whatIsGuarded")}</p>
      <dl className="mt-5 w-full divide-y divide-line text-left text-label">
        {figures.map(([name, value]) => (
          <div key={name} className="flex min-h-11 items-center justify-between gap-4">
            <dt className="text-text-secondary">{name}</dt>
            <dd className="font-semibold tabular-nums">{value}</dd>
          </div>
        ))}
      </dl>
      <Button look="plain" className="text-label" onClick={() => void refresh()}>
        {about.refreshLabel}
      </Button>
      <Button look="quiet" className="mt-3 w-full" onClick={restartTour}>
        <Zap className="size-4" aria-hidden="true" />
        {pageTexts.restartTour}
      </Button>
      {!inWindow && <DangerZone />}
    </div>
  );
}

function DangerZone() {
  const { texts, openDialog } = useSettingsPage();
  const { dangerZone } = texts;
  return (
    <div className="mt-6 w-full border-t border-danger/40 pt-5 text-left">
      <h3 className="flex items-center gap-2 font-semibold text-danger">
        <TriangleAlert className="size-5" aria-hidden="true" />
        {dangerZone.title}
      </h3>
      <p className="mt-1 text-label text-text-secondary">{dangerZone.deleteAllDesc}</p>
      <Button look="danger" className="mt-4 text-label" onClick={() => openDialog({ kind: "deleteAll" })}>
        <Trash2 className="size-4" aria-hidden="true" />
        {dangerZone.deleteButton}
      </Button>
    </div>
  );
}
