import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import type { BackupProgressEvent } from "#/bridge/contract/backup";

/** How far a backup's export or import has come; null before the first word of it. */
export function useBackupProgress(type: "export" | "import") {
  const [progress, setProgress] = useState<BackupProgressEvent | null>(null);
  useEffect(
    () =>
      api().events.onBackupProgress((event) => {
        if (event.type === type) setProgress(event);
      }),
    [type],
  );
  return { progress, forgetProgress: () => setProgress(null) };
}
