import { Pause, Play, RotateCcw } from "lucide-react";
import { useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { colon, pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { GameHeader } from "../frame/GameHeader";
import { directionKeys } from "../frame/gameKeys";
import { GameLayer, type GameProps } from "../frame/GameLayer";
import { GameNotice } from "../frame/GameNotice";
import { HowTo } from "../frame/HowTo";
import { chance } from "../frame/random";
import { useFrames } from "../frame/steps";
import { useFirstGame } from "../frame/useFirstGame";
import { createGame } from "./game";
import { Figures } from "./Figures";
import { STACK_TEXTS } from "./texts";
import { Well } from "./Well";

export function StackAttackGame({ onClose }: GameProps) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, STACK_TEXTS);
  const { checkAndUnlockAchievements } = useAchievements();
  const [game] = useState(() => createGame(chance, () => void checkAndUnlockAchievements()));
  const { stack, best, isPaused, clearing, praise } = useStore(game.state);
  useFirstGame("has_played_stackattack", "first_stackattack");
  const isOver = !stack.activePiece;
  const isRunning = !isOver && !isPaused;
  useFrames(game.fall, isRunning);

  const moves = directionKeys({
    up: game.turn,
    down: game.softDrop,
    left: game.left,
    right: game.right,
  });
  const pauses = { p: game.pause, Escape: game.pause };
  const close = () => {
    game.save();
    onClose();
  };
  const pauseLabel = isPaused ? texts.resume : texts.pause;

  return (
    <GameLayer
      name={t("games.stackAttack.name")}
      isSwiped
      moves={isRunning ? moves : undefined}
      presses={{ Back: close, ...(!isOver && { ...pauses, " ": isRunning ? game.hardDrop : undefined }) }}
      className="max-w-105 sm:card sm:p-5"
    >
      <GameHeader
        icon={<FourSquares />}
        title={t("games.stackAttack.name")}
        subtitle={t("games.stackAttack.subtitle")}
        onClose={close}
      >
        <div className="flex">
          <Button look="plain" shape="round" title={pauseLabel} aria-label={pauseLabel} onClick={game.pause}>
            {isPaused ? <Play className="size-5" /> : <Pause className="size-5" />}
          </Button>
          <Button
            look="plain"
            shape="round"
            title={t("games.stackAttack.restart")}
            aria-label={t("games.stackAttack.restart")}
            onClick={game.restart}
          >
            <RotateCcw className="size-5" />
          </Button>
        </div>
      </GameHeader>
      <div className="flex w-full justify-center gap-4 max-sm:flex-col max-sm:items-center">
        <Well stack={stack} clearing={clearing}>
          {praise && !isOver && (
            <p
              role="status"
              className="pointer-events-none absolute inset-0 z-10 flex flex-col items-center justify-center text-center text-white"
            >
              <b
                className={classNames(
                  "stack-praise text-page",
                  praise.rows === 4 && "stack-praise--all px-1 text-title",
                )}
              >
                {texts.praise[praise.rows - 1]}
              </b>
              {praise.combo > 1 && (
                <b className="stack-praise text-title text-yellow-300">{praise.combo}x COMBO!</b>
              )}
            </p>
          )}
          {isOver && (
            <GameNotice>
              <h2>{t("games.stackAttack.gameOver")}</h2>
              <p className="text-body font-semibold">
                {t("games.stackAttack.score")}
                {colon(lang)} {stack.score.toLocaleString()}
              </p>
              <Button className="px-3" onClick={game.restart}>
                {t("games.stackAttack.playAgain")}
              </Button>
            </GameNotice>
          )}
          {isPaused && !isOver && (
            <GameNotice>
              <h2>{t("games.stackAttack.paused")}</h2>
              <p className="text-label">
                <HowTo keys={t("games.stackAttack.pressToResume")} touch={texts.tapToResume} />
              </p>
            </GameNotice>
          )}
        </Well>
        <Figures stack={stack} best={best} />
      </div>
    </GameLayer>
  );
}

const FourSquares = () => (
  <span className="grid size-7 grid-cols-2 gap-0.5">
    {["bg-cyan-500", "bg-yellow-500", "bg-purple-500", "bg-orange-500"].map((color) => (
      <i key={color} className={classNames("rounded-[4px]", color)} />
    ))}
  </span>
);
