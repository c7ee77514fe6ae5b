import { Volume2, VolumeX } from "lucide-react";
import { type PointerEvent, useEffect, useRef, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import type { AudioPlaybackValue } from "./context";

const STEP = 0.1;
const TRIAL = { volume: 0.5, ms: 100 };

const TEXTS = {
  de: { volume: "Lautstärke", mute: "Ton aus", unmute: "Ton an" },
  en: { volume: "Volume", mute: "Mute", unmute: "Unmute" },
  es: { volume: "Volumen", mute: "Silenciar", unmute: "Activar sonido" },
  fr: { volume: "Volume", mute: "Couper le son", unmute: "Rétablir le son" },
  it: { volume: "Volume", mute: "Disattiva audio", unmute: "Attiva audio" },
};

/** On iPhones only the device's own buttons count: a page may set a volume, and a moment later it is gone. */
function useKeepsVolume(): boolean {
  const [keepsVolume, setKeepsVolume] = useState(false);
  useEffect(() => {
    const silent = new Audio();
    silent.volume = TRIAL.volume;
    const timer = setTimeout(() => setKeepsVolume(silent.volume === TRIAL.volume), TRIAL.ms);
    return () => clearTimeout(timer);
  }, []);
  return keepsVolume;
}

/** The speaker mutes; the slider above it shows while the pointer or the focus is there. */
export function VolumeControl({ player, className }: { player: AudioPlaybackValue; className: string }) {
  const { volume, muted, setVolume, toggleMute } = player;
  const texts = pick(useLanguage().lang, TEXTS);
  const track = useRef<HTMLDivElement>(null);
  const keepsVolume = useKeepsVolume();
  const [isOpen, setIsOpen] = useState(false);
  const isHeld = useRef(false);
  const shown = muted ? 0 : volume;
  const SpeakerIcon = shown === 0 ? VolumeX : Volume2;

  const close = () => {
    if (!isHeld.current) setIsOpen(false);
  };
  const setAt = ({ clientY }: PointerEvent) => {
    const { bottom, height } = track.current!.getBoundingClientRect();
    setVolume(Math.min(1, Math.max(0, (bottom - clientY) / height)));
  };

  return (
    <div
      className="relative"
      onPointerEnter={() => setIsOpen(true)}
      onPointerLeave={close}
      onFocus={() => setIsOpen(true)}
      onBlur={close}
    >
      {isOpen && keepsVolume && (
        <div
          role="slider"
          tabIndex={0}
          aria-label={texts.volume}
          aria-orientation="vertical"
          aria-valuemin={0}
          aria-valuemax={100}
          aria-valuenow={Math.round(shown * 100)}
          onPointerDown={(event) => {
            event.currentTarget.setPointerCapture(event.pointerId);
            isHeld.current = true;
            setAt(event);
          }}
          onPointerMove={(event) => isHeld.current && setAt(event)}
          onPointerUp={() => (isHeld.current = false)}
          onPointerCancel={() => (isHeld.current = false)}
          onKeyDown={({ key }) => {
            if (key === "ArrowUp") setVolume(volume + STEP);
            if (key === "ArrowDown") setVolume(volume - STEP);
          }}
          className="absolute bottom-full left-1/2 grid w-11 -translate-x-1/2 animate-fade cursor-pointer touch-none place-items-center rounded-control border border-line bg-card py-4 shadow-float"
        >
          <div ref={track} className="relative h-20 w-2 rounded-full bg-bg-700">
            <div
              className="absolute inset-x-0 bottom-0 rounded-full bg-accent-text"
              style={{ height: `${shown * 100}%` }}
            />
            <div
              className="absolute left-1/2 size-3 -translate-x-1/2 translate-y-1/2 rounded-full bg-text-primary"
              style={{ bottom: `${shown * 100}%` }}
            />
          </div>
        </div>
      )}
      <button
        type="button"
        aria-label={muted ? texts.unmute : texts.mute}
        onClick={toggleMute}
        className={className}
      >
        <SpeakerIcon className="size-5" aria-hidden />
      </button>
    </div>
  );
}
