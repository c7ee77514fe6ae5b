import { AUTO_UPDATER } from "#/lib/config";
import type { UpdateToastControl } from "./createUpdateToast";

const STEPS = 20;

/** Plays an update from its offer to its end, for a build that sets `SIMULATE_UPDATE`. */
export function simulateUpdate({ replace, keep }: UpdateToastControl) {
  const { delayBeforeAvailable, fakeVersion, downloadDuration, autoStartDownload } = AUTO_UPDATER.SIMULATION;
  const timers = new Set<ReturnType<typeof setTimeout>>();
  const after = (ms: number, step: () => void) => timers.add(setTimeout(step, ms));

  const simulateUpdateDownload = () => {
    console.info("[UpdateSimulation] Starting download simulation...");
    keep({ status: "downloading", progress: 0 });
    for (let step = 1; step < STEPS; step++)
      after((step * downloadDuration) / STEPS, () => keep({ progress: (100 / STEPS) * step }));
    after(downloadDuration, () => {
      console.info("[UpdateSimulation] Download complete!");
      replace({ status: "ready", version: fakeVersion });
    });
  };

  return {
    start: () => {
      console.info("[UpdateSimulation] Starting simulation in", delayBeforeAvailable, "ms");
      after(delayBeforeAvailable, () => {
        console.info("[UpdateSimulation] Showing update available!");
        replace({ status: "available", version: fakeVersion });
        if (autoStartDownload) after(1000, simulateUpdateDownload);
      });
      return () => timers.forEach(clearTimeout);
    },
    simulateUpdateDownload,
  };
}
