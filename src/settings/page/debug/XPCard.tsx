import { useState } from "react";
import { useLevel } from "#/achievements/level/context";
import { api } from "#/bridge/api";
import { Button } from "#/ui/Button";
import { useSettingsPage } from "../context";
import { DebugCard } from "./DebugCard";
import type { DebugTexts } from "./debugTexts";

const PRESETS = [50, 100, 1000, 5000, 10_000];

/** Books points past the level store: no season points and no announcement come from them. */
export function XPCard({ texts }: { texts: DebugTexts }) {
  const { refreshLevel } = useLevel();
  const { showPageMessage } = useSettingsPage();
  const [custom, setCustom] = useState("50");
  const [isBusy, setBusy] = useState(false);
  const add = async (amount: number) => {
    setBusy(true);
    try {
      await api().level.addXP(amount, 0);
      await refreshLevel();
      showPageMessage(`+${amount} XP`, "success");
    } catch (error) {
      console.error("addXP failed", error);
      showPageMessage("XP add failed", "error");
    } finally {
      setBusy(false);
    }
  };
  return (
    <DebugCard title={texts.addXp}>
      <div className="grid grid-cols-3 gap-3">
        {PRESETS.map((amount) => (
          <Button key={amount} look="quiet" disabled={isBusy} onClick={() => void add(amount)}>
            +{amount}
          </Button>
        ))}
      </div>
      <div className="flex gap-3">
        <input
          type="number"
          min={1}
          aria-label="XP"
          className="field min-h-11"
          value={custom}
          onChange={(event) => setCustom(event.target.value)}
        />
        <Button disabled={isBusy || !Number(custom)} onClick={() => void add(Math.max(1, Number(custom)))}>
          Custom
        </Button>
      </div>
    </DebugCard>
  );
}
