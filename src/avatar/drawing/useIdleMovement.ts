import { useEffect, useState } from "react";

const BLINK = { wait: [2000, 4000], holdMs: 150 } as const;
const TILT = { wait: [4000, 7000], holdMs: 800 } as const;
const WAVE = { wait: [5000, 9000], holdMs: 600 } as const;

const between = (low: number, high: number) => low + Math.random() * (high - low);

interface Habit {
  wait: readonly [low: number, high: number];
  holdMs: number;
  /** Waves are counted from the start of the last one, the others from its end. */
  overlaps?: boolean;
}

/** Does something now and then, and takes it back after a moment; also when it is stopped meanwhile. */
function startHabit<T>({ wait, holdMs, overlaps }: Habit, begin: () => T, set: (value: T) => void, rest: T) {
  let timer: ReturnType<typeof setTimeout>;
  const plan = () => {
    timer = setTimeout(
      () => {
        set(begin());
        setTimeout(() => {
          set(rest);
          if (!overlaps && !isStopped) plan();
        }, holdMs);
        if (overlaps) plan();
      },
      between(...wait),
    );
  };
  let isStopped = false;
  plan();
  return () => {
    isStopped = true;
    clearTimeout(timer);
  };
}

const ARMS_AT_REST = { left: 0, right: 0 };

function nextWave(): typeof ARMS_AT_REST {
  const chance = Math.random();
  if (chance > 0.6) return { left: -15, right: 0 };
  if (chance > 0.3) return { left: 0, right: 15 };
  return { left: -12, right: 12 };
}

/** Blinks, tilts of the head and waves, at random times of each picture's own. */
export function useIdleMovement(isMoving: boolean) {
  const [isBlinking, setBlinking] = useState(false);
  const [headTilt, setHeadTilt] = useState(0);
  const [arms, setArms] = useState(ARMS_AT_REST);
  useEffect(() => {
    if (!isMoving) return;
    const stops = [
      startHabit(BLINK, () => true, setBlinking, false),
      startHabit(TILT, () => (Math.random() > 0.5 ? 1 : -1) * between(2, 5), setHeadTilt, 0),
      startHabit({ ...WAVE, overlaps: true }, nextWave, setArms, ARMS_AT_REST),
    ];
    return () => stops.forEach((stop) => stop());
  }, [isMoving]);
  return { isBlinking, headTilt, arms };
}
