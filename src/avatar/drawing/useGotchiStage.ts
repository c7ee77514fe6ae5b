import { useCallback, useEffect, useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { readStoredJson } from "#/lib/storage";
import { useInterval } from "#/lib/useInterval";

const REFRESH_MS = 10_000;

/** The stage of the virtual pet, unless it is dead or an egg. */
export function readGotchiStage(): string | null {
  const pet = readStoredJson<{ stage?: unknown; isDead?: unknown } | null>("quillaby_gotchi_state", null);
  const isShown = typeof pet?.stage === "string" && !pet.isDead && pet.stage !== "egg";
  return isShown ? (pet.stage as string) : null;
}

/** Whoever has solved the binary riddle has the pet beside them. */
export function useGotchiStage(): string | null {
  const hasPet = useAchievements().hasAchievement("binary_master");
  const [stage, setStage] = useState<string | null>(null);
  const refresh = useCallback(() => setStage(hasPet ? readGotchiStage() : null), [hasPet]);
  useEffect(refresh, [refresh]);
  useInterval(refresh, hasPet ? REFRESH_MS : null);
  return stage;
}
