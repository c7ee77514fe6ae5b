import { TriangleAlert } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { buildSetting } from "#/lib/env";
import { colon } from "#/lib/text";
import { openOutside } from "#/platform/openOutside";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import {
  formatDevBuildDeadline,
  getDevBuildDaysRemaining,
  isDevBuildExpired,
} from "#/updates/devBuild/deadline";

/** How long this development build still runs. */
export function DevBuildBox() {
  const { lang, t } = useLanguage();
  const isExpired = isDevBuildExpired();
  const days = getDevBuildDaysRemaining();
  const releasesPage = buildSetting("RELEASES_PAGE");
  return (
    <section
      className={classNames("about-dev rounded-control border px-4 py-3", isExpired && "about-dev--expired")}
    >
      <p className="flex items-center gap-2 text-label font-semibold">
        <TriangleAlert aria-hidden="true" className="size-5 shrink-0 text-warning" />
        <span className="about-flow">{t("about.devVersion.label").toLocaleUpperCase(lang)}</span>
      </p>
      {isExpired ? (
        <>
          <p className="mt-1 font-semibold">{t("about.devVersion.expired")}</p>
          <p className="text-label text-text-secondary">{t("about.devVersion.expiredDesc")}</p>
          {releasesPage && (
            <Button className="mt-3 w-full" onClick={() => openOutside(releasesPage)}>
              {t("about.devVersion.downloadButton")}
            </Button>
          )}
        </>
      ) : (
        <>
          <p className="mt-1">
            {t("about.devVersion.expiresOn")}
            {colon(lang)} {formatDevBuildDeadline(lang)}
          </p>
          <p className="text-label text-text-secondary">
            {days} {t(days === 1 ? "about.devVersion.dayRemaining" : "about.devVersion.daysRemaining")}
          </p>
        </>
      )}
    </section>
  );
}
