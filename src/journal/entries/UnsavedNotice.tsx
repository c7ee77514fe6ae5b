import { useEffect } from "react";
import { useLanguage } from "#/i18n/context";
import { useMessageQueue } from "#/lib/useMessageQueue";
import { Toast } from "#/ui/Toast";
import { onUnsaved } from "./unsavedReports";

/** Says so when something couldn't be saved in the background; the next save tries it again. */
export function UnsavedNotice() {
  const { t } = useLanguage();
  const { current, show, dismiss } = useMessageQueue<string>(6000);
  useEffect(() => onUnsaved(() => show(t("journal.saveError"))), [show, t]);
  return current ? (
    <Toast tone="failure" onDismiss={dismiss}>
      {current}
    </Toast>
  ) : null;
}
