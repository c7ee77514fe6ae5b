import { useEffect } from "react";
import { useStore } from "#/lib/store";
import { createAutoClose } from "./autoClose";
import { useSafeSession } from "./context";

const LOOK_EVERY_MS = 1000;
const SIGNS_OF_LIFE = ["keydown", "input", "pointerdown", "wheel", "touchmove"];

const isPlaying = () =>
  [...document.querySelectorAll<HTMLMediaElement>("audio, video")].some((media) => !media.paused);

/** "Lock after inactivity": called once by the window's root, it locks the session when nobody is there. */
export function useAutoClose(): void {
  const session = useSafeSession();
  const { phase, isProtected, autoCloseMinutes } = useStore(session.state);
  const isOn = isProtected && phase !== "locked" && autoCloseMinutes !== null;

  useEffect(() => {
    if (!isOn) return;
    const autoClose = createAutoClose({
      minutes: () => session.state.get().autoCloseMinutes,
      isBusy: () => session.isBusy() || isPlaying(),
      lock: () => void session.lock(),
    });
    const ending = new AbortController();
    const options = { signal: ending.signal, capture: true, passive: true };
    for (const name of SIGNS_OF_LIFE) window.addEventListener(name, autoClose.activity, options);
    document.addEventListener("visibilitychange", autoClose.look, options);
    const timer = setInterval(autoClose.look, LOOK_EVERY_MS);
    return () => {
      ending.abort();
      clearInterval(timer);
    };
  }, [isOn, session]);
}
