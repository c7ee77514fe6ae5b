import { useEffect, useState } from "react";
import { useNotifications } from "#/account/notifications/context";
import { useAchievements } from "#/achievements/store/context";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { useInterval } from "#/lib/useInterval";
import { useLatest } from "#/lib/useLatest";
import { GameHeader } from "../frame/GameHeader";
import { GameLayer, type GameProps } from "../frame/GameLayer";
import { chance } from "../frame/random";
import { useFirstGame } from "../frame/useFirstGame";
import { Counters } from "./Counters";
import { createSandbox } from "./game";
import { Legend } from "./Legend";
import { SandboxCanvas } from "./SandboxCanvas";
import { ANT_TEXTS } from "./texts";
import { Toolbar } from "./Toolbar";
import { TOOLS } from "./world";

const ARRIVAL_MS = 5000;

export function AntSimGame({ onClose }: GameProps) {
  const { lang, t } = useLanguage();
  const { unlockAchievement, unlockedAchievements } = useAchievements();
  const { addNotification } = useNotifications();
  const latest = useLatest({
    onFood: (total: 5000 | 15000) => {
      unlockAchievement(`antsim_food_${total}`);
      if (total < 15000) return;
      const action = { route: "/profile", event: "open_avatar_tab" };
      addNotification({ type: "achievement", ...pick(lang, ANT_TEXTS).unlocked, action });
    },
    onColonyKilled: () => unlockAchievement("colony_killer"),
  });
  const [game] = useState(() =>
    createSandbox(chance, {
      onFood: (total) => latest.current.onFood(total),
      onColonyKilled: () => latest.current.onColonyKilled(),
    }),
  );
  const { isPaused, isAdventure } = useStore(game.controls);
  useFirstGame("has_played_antsim", "first_antsim");
  useEffect(() => game.recallFood(), [game, unlockedAchievements]);
  useInterval(game.letEnemyArrive, isAdventure && !isPaused ? ARRIVAL_MS : null);

  const close = () => {
    game.save();
    onClose();
  };
  const tools = TOOLS.map((tool, i) => [i + 1, () => game.controls.set({ tool })]);
  const name = t("games.antSim.name");

  return (
    <GameLayer
      name={name}
      presses={{
        Escape: close,
        p: game.pause,
        " ": game.pause,
        r: game.startOver,
        ...Object.fromEntries(tools),
      }}
      className="max-w-184 gap-3"
    >
      <GameHeader icon="🐜" title={name} closeKey="ESC" onClose={close}>
        <Counters game={game} />
      </GameHeader>
      <Toolbar game={game} />
      <SandboxCanvas game={game} label={name} />
      <Legend />
      {isPaused && (
        // The pointer goes through it: tools work and can be used in a pause, too.
        <div
          role="status"
          className="pointer-events-none fixed inset-0 z-10 flex animate-fade flex-col items-center justify-center gap-1 bg-black/45 text-center text-white"
        >
          <h2>⏸️ {t("games.antSim.paused")}</h2>
          <p className="text-label">{t("games.antSim.pressToResume")}</p>
        </div>
      )}
    </GameLayer>
  );
}
