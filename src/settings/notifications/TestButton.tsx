import { type ReactNode, useEffect, useRef, useState } from "react";
import { api } from "#/bridge/api";
import { Button } from "#/ui/Button";
import type { NotificationTexts } from "./notificationTexts";

const RESULT_SHOWN_MS = 3000;

const LABELS = { idle: "testNotification", success: "testSuccess", failed: "testFailed" } as const;
const FILLS = {
  idle: "",
  success: "bg-green-700 text-white hover:bg-green-700 hover:text-white",
  failed: "bg-danger-fill text-white hover:bg-danger-fill hover:text-white",
};

/** Posts the daily reminder now, and says for a moment whether it went out. */
export function TestButton({ texts, icon }: { texts: NotificationTexts; icon: ReactNode }) {
  const [result, setResult] = useState<keyof typeof LABELS>("idle");
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const test = async () => {
    const isSent = await api()
      .desktopNotifications.test()
      .catch(() => false);
    setResult(isSent === true ? "success" : "failed");
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setResult("idle"), RESULT_SHOWN_MS);
  };
  return (
    <Button look={result === "idle" ? "quiet" : "main"} className={FILLS[result]} onClick={() => void test()}>
      {icon}
      <span aria-live="polite">{texts[LABELS[result]]}</span>
    </Button>
  );
}
