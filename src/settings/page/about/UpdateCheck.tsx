import { Check, Download, RefreshCw } from "lucide-react";
import { useEffect, useRef, useState } from "react";
import { api } from "#/bridge/api";
import { useLanguage } from "#/i18n/context";
import { answerWithin } from "#/lib/answerWithin";
import { errorName } from "#/lib/errorMessage";
import { Button } from "#/ui/Button";

const ANSWER_WITHIN_MS = 60_000;
const SHOWN_MS = 3000;

type Status = "idle" | "checking" | "available" | "uptodate" | "error";

async function askForUpdate(): Promise<Status> {
  try {
    const answer = await answerWithin(ANSWER_WITHIN_MS, api().updater.check());
    if (answer?.ok) return answer.updateInfo ? "available" : "uptodate";
    console.error("Update check error:", answer?.error);
  } catch (error) {
    console.error("Update check failed:", errorName(error));
  }
  return "error";
}

/** Asks the desktop host for a newer version. One that is found announces itself. */
export function UpdateCheck() {
  const { t } = useLanguage();
  const [status, setStatus] = useState<Status>("idle");
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const check = async () => {
    clearTimeout(timer.current);
    setStatus("checking");
    setStatus(await askForUpdate());
    timer.current = setTimeout(() => setStatus("idle"), SHOWN_MS);
  };
  const isChecking = status === "checking";
  const Icon = isChecking ? RefreshCw : Download;
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
      <Button look="quiet" disabled={isChecking} onClick={() => void check()}>
        <Icon aria-hidden="true" className={`size-5 ${isChecking ? "animate-spin" : ""}`} />
        {t(isChecking ? "updater.checking" : "updater.checkForUpdates")}
      </Button>
      <p role="status" className="flex items-center gap-2 text-label">
        {status === "uptodate" && (
          <>
            <Check aria-hidden="true" className="size-4 text-success" />
            {t("updater.upToDate")}
          </>
        )}
        {status === "error" && <span className="text-danger">{t("updater.error")}</span>}
      </p>
    </div>
  );
}
