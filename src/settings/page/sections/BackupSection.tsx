import { api } from "#/bridge/api";
import type { ChosenBackup } from "#/bridge/contract/backup";
import { isPhone } from "#/lib/isPhone";
import { Button } from "#/ui/Button";
import { useSettingsPage } from "../context";
import { LabelledRow, Rows } from "../rows";

/** Takes the journal along as a file, and brings it back. */
export function BackupSection() {
  const { texts, hasPassword, hasPatternLock, openDialog, showPageMessage } = useSettingsPage();
  const { backup } = texts;
  // A backup is encrypted with the app's password.
  const lacksPassword = hasPatternLock && !hasPassword;

  const choose = async (
    chooseFile: () => Promise<ChosenBackup>,
    onChosen: (filePath: string) => void,
    failure: string,
  ) => {
    try {
      const answer = await chooseFile();
      if (answer?.success) onChosen(answer.filePath);
      else if (answer?.error) showPageMessage(answer.error, "error");
    } catch (error) {
      console.error(failure, error);
      showPageMessage(backup.error, "error");
    }
  };
  const startExport = () =>
    choose(
      () => api().backup.export(),
      (filePath) => openDialog({ kind: "export", filePath, isMobile: false }),
      "Backup export error",
    );
  const startImport = () =>
    choose(
      () => api().backup.import(),
      (filePath) => openDialog({ kind: "import", filePath }),
      "Backup import error",
    );
  const requirement = (hint: string) =>
    lacksPassword ? (
      <>
        {hint}
        <span className="mt-1 block text-warning">⚠ {backup.patternLockRequirement}</span>
      </>
    ) : (
      hint
    );

  return (
    <Rows>
      <LabelledRow name={backup.exportTitle} hint={requirement(backup.exportDesc)}>
        <Button disabled={lacksPassword} onClick={() => void startExport()}>
          {backup.exportButton}
        </Button>
      </LabelledRow>
      {!isPhone() && (
        <LabelledRow name={backup.exportMobileTitle} hint={requirement(backup.exportMobileDesc)}>
          <Button
            look="quiet"
            disabled={lacksPassword}
            onClick={() => openDialog({ kind: "export", isMobile: true })}
          >
            {backup.exportMobileButton}
          </Button>
        </LabelledRow>
      )}
      <LabelledRow name={backup.importTitle} hint={backup.importDesc}>
        <Button look="quiet" onClick={() => void startImport()}>
          {backup.importButton}
        </Button>
      </LabelledRow>
    </Rows>
  );
}
