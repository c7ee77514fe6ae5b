import { useLanguage } from "#/i18n/context";
import { Button } from "#/ui/Button";
import { AutoTitleDialog } from "./autoTitle/AutoTitleDialog";
import { LoadFailure } from "./LoadFailure";
import { JournalPageContext, useJournalPage } from "./context";
import { useJournalPageState } from "./useJournalPageState";
import { UnsavedChangesDialog } from "./views/UnsavedChangesDialog";

/** The page of the routes "/journal" and "/journal/:id". */
export function JournalPage() {
  const page = useJournalPageState();
  return (
    <JournalPageContext value={page}>
      <Writing />
      <UnsavedChangesDialog />
      <AutoTitleDialog
        isOpen={page.autoTitleDialogOpen}
        entryType={page.isGratitudeMode ? "quillaby" : "journal"}
        onConfirm={(mode, text) => void page.confirmAutoTitle(mode, text)}
        onCancel={() => void page.declineAutoTitle()}
      />
    </JournalPageContext>
  );
}

function Writing() {
  const { t } = useLanguage();
  const page = useJournalPage();
  if (page.loadState === "failed") return <LoadFailure onRetry={page.reload} />;
  return (
    <main
      className="mx-auto flex min-h-dvh max-w-2xl flex-col gap-4 px-5 py-8"
      aria-busy={page.loadState === "loading"}
    >
      <input
        className="field text-page font-bold"
        aria-label={t("journal.titlePlaceholder")}
        placeholder={t("journal.titlePlaceholder")}
        disabled={page.isLocked || page.loadState !== "ready"}
        value={page.title}
        onChange={(event) => page.change({ title: event.target.value })}
      />
      <textarea
        key={page.turn}
        className="field min-h-64 grow"
        aria-label={t("journal.contentPlaceholder")}
        placeholder={t("journal.contentPlaceholder")}
        disabled={page.isLocked || page.loadState !== "ready"}
        value={page.content}
        onChange={(event) => page.change({ content: event.target.value })}
      />
      <Attachments />
      {page.isLocked ? (
        <Button onClick={page.unlock}>{t("journal.edit")}</Button>
      ) : (
        <Button onClick={page.handleSaveClick}>{t("journal.save")}</Button>
      )}
    </main>
  );
}

function Attachments() {
  const { t } = useLanguage();
  const page = useJournalPage();
  return (
    <section className="flex flex-wrap items-center gap-3" aria-label={t("journal.attachments")}>
      {page.media.map(({ path, name, type }) =>
        type === "image" ? (
          <img
            key={path}
            src={page.mediaPreviews[path]}
            alt={name}
            className="size-16 rounded-control object-cover"
          />
        ) : (
          <span key={path}>{name}</span>
        ),
      )}
      <input
        type="file"
        accept="image/*"
        aria-label={t("journal.attachments")}
        disabled={page.isLocked}
        onChange={(event) => void page.handleImagePick(event)}
      />
      {page.isRecording ? (
        <Button onClick={page.stopRecording}>{t("journal.record.stop")}</Button>
      ) : (
        <Button disabled={page.isLocked || page.recordingStarting} onClick={() => void page.startRecording()}>
          {t("journal.record.start")}
        </Button>
      )}
    </section>
  );
}
