import { Settings } from "lucide-react";
import { useState } from "react";
import { lateView } from "#/frame/lateView";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { DebugPasswordPrompt } from "./DebugPasswordPrompt";
import { GATE_TEXTS } from "./gateTexts";
import { useDebugTimers } from "./useDebugTimers";

const DebugOptionsPanel = lateView(async () => (await import("./DebugOptionsPanel")).DebugOptionsPanel);

/** The developers' way in, at the end of the settings. It is locked again whenever they are left. */
export function DebugOptions() {
  const texts = pick(useLanguage().lang, GATE_TEXTS);
  const timers = useDebugTimers();
  const [state, setState] = useState<"locked" | "asking" | "unlocked">("locked");
  return (
    <>
      {state === "unlocked" && <DebugOptionsPanel timers={timers} />}
      <Button
        look="plain"
        shape="round"
        className="self-center opacity-50 hover:opacity-100 focus-visible:opacity-100"
        aria-label={texts.gear}
        title={texts.gear}
        aria-expanded={state === "unlocked"}
        onClick={() => setState(state === "unlocked" ? "locked" : "asking")}
      >
        <Settings className="size-4" />
      </Button>
      {state === "asking" && (
        <DebugPasswordPrompt
          texts={texts}
          onUnlock={() => setState("unlocked")}
          onClose={() => setState("locked")}
        />
      )}
    </>
  );
}
