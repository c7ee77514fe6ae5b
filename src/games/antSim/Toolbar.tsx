import type { PointerEvent } from "react";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import type { createSandbox } from "./game";
import { ANT_TEXTS } from "./texts";
import { type Tool, TOOLS } from "./world";

const LOOKS = {
  wall: { icon: "🧱", name: "wall" },
  food: { icon: "🍎", name: "foodTool" },
  danger: { icon: "☠️", name: "danger" },
  eraser: { icon: "🧽", name: "eraser" },
  enemy_small: { icon: "🐛", name: "enemySmall" },
  enemy_medium: { icon: "🪲", name: "enemyMedium" },
  enemy_large: { icon: "🦂", name: "enemyLarge" },
} as const satisfies Record<Tool, { icon: string; name: string }>;

/** Keys belong to the game again, not to the slider. */
const letGo = ({ currentTarget }: PointerEvent<HTMLInputElement>) =>
  currentTarget.closest<HTMLElement>("[data-game]")?.focus({ preventScroll: true });

export function Toolbar({ game }: { game: ReturnType<typeof createSandbox> }) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, ANT_TEXTS);
  const { tool, showsTrails, speed, isPaused, isAdventure } = useStore(game.controls);
  const stateOf = (isOn: boolean) => `(${isOn ? texts.on : texts.off})`;

  return (
    <div role="toolbar" className="flex flex-wrap items-center justify-center gap-1">
      {TOOLS.map((id, i) => (
        <ToolButton
          key={id}
          icon={LOOKS[id].icon}
          label={`${t(`games.antSim.${LOOKS[id].name}`)} [${i + 1}]`}
          isOn={tool === id}
          onClick={() => game.controls.set({ tool: id })}
        />
      ))}
      <span aria-hidden="true" className="mx-1 h-7 w-px bg-line" />
      <ToolButton
        icon="⚔️"
        label={`${t("games.antSim.adventureMode")} ${stateOf(isAdventure)}`}
        isOn={isAdventure}
        onClick={game.toggleAdventure}
      />
      <ToolButton
        icon="👁️"
        label={`${t("games.antSim.trails")} ${stateOf(showsTrails)}`}
        isOn={showsTrails}
        onClick={() => game.controls.set({ showsTrails: !showsTrails })}
      />
      <label className="flex h-11 items-center gap-1.5 px-1 text-small font-semibold tabular-nums">
        <span aria-hidden="true" className="font-emoji text-body">
          🏃
        </span>
        <input
          type="range"
          min={0.5}
          max={3}
          step={0.5}
          value={speed}
          aria-label={t("games.antSim.speed")}
          title={t("games.antSim.speed")}
          onChange={({ target }) => game.controls.set({ speed: Number(target.value) })}
          onPointerUp={letGo}
          className="w-20 accent-accent"
        />
        <span className="w-7">{speed}×</span>
      </label>
      <ToolButton
        icon={isPaused ? "▶️" : "⏸️"}
        label={`${t(isPaused ? "games.antSim.play" : "games.antSim.pause")} [P]`}
        onClick={game.pause}
      />
      <ToolButton icon="🔄" label={`${t("games.antSim.reset")} [R]`} onClick={game.restart} />
    </div>
  );
}

interface ToolButtonProps {
  icon: string;
  label: string;
  isOn?: boolean;
  onClick: () => void;
}

const ToolButton = ({ icon, label, isOn, onClick }: ToolButtonProps) => (
  <button
    type="button"
    title={label}
    aria-label={label}
    aria-pressed={isOn}
    onClick={onClick}
    className={classNames(
      "grid size-11 shrink-0 place-items-center rounded-control border font-emoji text-title transition duration-150 active:scale-95",
      isOn ? "border-accent bg-accent-muted" : "border-transparent hover:bg-accent-muted",
    )}
  >
    {icon}
  </button>
);
