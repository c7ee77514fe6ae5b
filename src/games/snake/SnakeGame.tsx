import { useEffect, useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { useLanguage } from "#/i18n/context";
import { noteFlag, readFlag } from "#/lib/storage";
import { createStore, useStore } from "#/lib/store";
import { colon, pick } from "#/lib/text";
import { GameHeader } from "../frame/GameHeader";
import { directionKeys } from "../frame/gameKeys";
import { GameLayer, type GameProps } from "../frame/GameLayer";
import { GameNotice } from "../frame/GameNotice";
import { HowTo } from "../frame/HowTo";
import { chance } from "../frame/random";
import { noteBest, readCount } from "../frame/stored";
import { useFirstGame } from "../frame/useFirstGame";
import { Board } from "./Board";
import { type Direction, newSnake, type Snake, step, stepPeriod, turn } from "./rules";
import { SNAKE_TEXTS } from "./texts";

const MILESTONES = [
  [100, "snake_100_achieved"],
  [1000, "snake_1000_achieved"],
] as const;

interface SnakeState extends Snake {
  highScore: number;
  isPaused: boolean;
}

export function SnakeGame({ onClose }: GameProps) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, SNAKE_TEXTS);
  const { checkAndUnlockAchievements } = useAchievements();
  const [game] = useState(() =>
    createStore<SnakeState>({ ...newSnake(), highScore: readCount("snake_highscore"), isPaused: false }),
  );
  const { body, food, score, highScore, isOver, isPaused } = useStore(game);
  useFirstGame("has_played_snake", "first_snake");

  // Each food begins a full period anew.
  useEffect(() => {
    if (isOver || isPaused) return;
    const takeStep = () => {
      const next = step(game.get(), chance);
      game.set(next);
      if (next.score === score) return;
      if (next.score > highScore) game.set({ highScore: noteBest("snake_highscore", next.score) });
      for (const [points, mark] of MILESTONES) {
        if (next.score < points || readFlag(mark)) continue;
        noteFlag(mark);
        setTimeout(() => void checkAndUnlockAchievements(), 100);
      }
    };
    const timer = setInterval(takeStep, stepPeriod(score));
    return () => clearInterval(timer);
  }, [game, food, score, highScore, isOver, isPaused, checkAndUnlockAchievements]);

  const go = (direction: Direction) => () => game.set(turn(game.get(), direction));
  const restart = () => game.set(newSnake());
  const moves = directionKeys({ up: go("up"), down: go("down"), left: go("left"), right: go("right") });
  const pause = () => game.set({ isPaused: !game.get().isPaused });

  return (
    <GameLayer
      name={t("games.snake.name")}
      isSwiped
      moves={isOver ? undefined : moves}
      presses={isOver ? { Enter: restart, " ": restart, Back: onClose } : { p: pause, Escape: onClose }}
      className="game-with-board max-w-150"
    >
      <GameHeader icon="🐍" title={t("games.snake.name")} closeKey="ESC" onClose={onClose} />
      <p className="-mt-2 flex w-full justify-between text-label font-semibold tabular-nums">
        <span>
          {t("games.snake.score")}
          {colon(lang)} {score}
        </span>
        <span className="text-yellow-400">
          {t("games.snake.highScore")}
          {colon(lang)} {highScore}
        </span>
      </p>
      <Board snake={{ body, food }}>
        {isOver && (
          <GameNotice>
            <h2>{t("games.snake.gameOver")}</h2>
            <p className="text-body font-semibold">
              {t("games.snake.score")}
              {colon(lang)} {score}
            </p>
            <p className="text-label">
              <HowTo keys={texts.restart} touch={texts.tapToRestart} />
            </p>
          </GameNotice>
        )}
        {isPaused && !isOver && (
          <GameNotice>
            <h2>⏸ {texts.paused}</h2>
            <p className="text-label">{texts.resume}</p>
          </GameNotice>
        )}
      </Board>
      <p className="text-center text-small text-text-secondary">
        <HowTo keys={t("games.snake.controls")} touch={texts.swipe} />
      </p>
    </GameLayer>
  );
}
