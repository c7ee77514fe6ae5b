import { type PageDialog, useSettingsPage } from "../context";
import { BackupExportDialog } from "./BackupExportDialog";
import { BackupImportDialog } from "./BackupImportDialog";
import { ChangePasswordDialog } from "./ChangePasswordDialog";
import { DeleteAllDataConfirmDialog } from "./DeleteAllDataConfirmDialog";
import { TouchIdPasswordDialog } from "./TouchIdPasswordDialog";

/** The page's own dialogs; each starts empty. */
export function PageDialogs({ dialog }: { dialog: PageDialog }) {
  const { openDialog } = useSettingsPage();
  const close = () => openDialog(null);
  switch (dialog.kind) {
    case "changePassword":
      return <ChangePasswordDialog onClose={close} />;
    case "biometrics":
      return <TouchIdPasswordDialog onClose={close} />;
    case "deleteAll":
      return <DeleteAllDataConfirmDialog onClose={close} />;
    case "account":
      // The page holds it all the time: closing it forgets nothing.
      return null;
    case "export":
      return <BackupExportDialog {...dialog} onClose={close} />;
    case "import":
      return <BackupImportDialog {...dialog} onClose={close} />;
  }
}
