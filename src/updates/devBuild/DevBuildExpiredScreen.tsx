import { Download, TriangleAlert } from "lucide-react";
import { QuillabyMark } from "#/frame/QuillabyMark";
import { useLanguage } from "#/i18n/context";
import { buildSetting } from "#/lib/env";
import { colon } from "#/lib/text";
import { formatDevBuildDeadline } from "./deadline";

/** All that a development build shows once its time is over. */
export function DevBuildExpiredScreen() {
  const { lang, t } = useLanguage();
  const releasesPage = buildSetting("RELEASES_PAGE");
  return (
    <main className="flex min-h-dvh flex-col items-center justify-center bg-bg-900 px-5 py-12 text-center">
      <div className="flex w-full max-w-sm flex-col items-center gap-6">
        <QuillabyMark label="Quillaby Logo" className="size-20 opacity-50" />
        <span className="grid size-16 place-items-center rounded-full bg-danger-fill text-white">
          <TriangleAlert className="size-8" aria-hidden="true" />
        </span>
        <div className="flex flex-col items-center gap-3">
          <p className="eyebrow rounded-full border border-danger px-3 py-1 text-danger">
            {t("about.devVersion.label").toLocaleUpperCase(lang)}
          </p>
          <h1>{t("about.devVersion.expired")}</h1>
          <p className="text-text-secondary">{t("about.devVersion.expiredDesc")}</p>
        </div>
        <p className="card w-full px-5 py-4">
          {t("about.devVersion.expiresOn")}
          {colon(lang)} <strong>{formatDevBuildDeadline(lang)}</strong>
        </p>
        {releasesPage && (
          <a
            href={releasesPage}
            target="_blank"
            rel="noopener noreferrer"
            className="flex h-12 w-full items-center justify-center gap-2 rounded-control bg-accent font-semibold text-on-accent transition duration-150 hover:bg-accent-hover hover:text-text-inverse"
          >
            <Download className="size-5" aria-hidden="true" />
            {t("about.devVersion.downloadButton")}
          </a>
        )}
        <footer className="text-small text-text-tertiary">
          {["Quillaby Journal", buildSetting("PRODUCT_ADDRESS")].filter(Boolean).join(" • ")}
        </footer>
      </div>
    </main>
  );
}
