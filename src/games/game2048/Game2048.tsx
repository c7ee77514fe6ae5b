import { Grid2x2, RotateCcw } from "lucide-react";
import { useState } from "react";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { colon, pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { GameHeader } from "../frame/GameHeader";
import { directionKeys } from "../frame/gameKeys";
import { GameLayer, type GameProps } from "../frame/GameLayer";
import { GameNotice } from "../frame/GameNotice";
import { HowTo } from "../frame/HowTo";
import { chance } from "../frame/random";
import { useFirstGame } from "../frame/useFirstGame";
import { createGame } from "./game";
import type { Direction } from "./rules";
import { Tile } from "./Tile";
import "./game2048.css";

const SWIPE = {
  de: "Wische, um zu schieben",
  en: "Swipe to move",
  es: "Desliza para mover",
  fr: "Glissez pour déplacer",
  it: "Scorri per muovere",
};

export function Game2048({ onClose }: GameProps) {
  const { lang, t } = useLanguage();
  const [game] = useState(() => createGame(chance));
  const { board, score, best, isOver, hasWon } = useStore(game.state);
  useFirstGame("has_played_2048", "first_2048");

  const go = (direction: Direction) => () => game.move(direction);
  const moves = directionKeys({ up: go("up"), down: go("down"), left: go("left"), right: go("right") });

  return (
    <GameLayer
      name={t("games.game2048.name")}
      isSwiped
      moves={isOver ? undefined : moves}
      presses={{ Escape: onClose, ...(isOver && { Enter: game.restart, " ": game.restart }) }}
      // As high as the window leaves room for a square board.
      className="game-with-board card max-w-[min(26rem,max(15rem,100dvh-17rem))] p-4 sm:p-5"
    >
      <GameHeader
        icon={<Grid2x2 className="size-7 text-purple-400" />}
        title={t("games.game2048.name")}
        subtitle={t("games.game2048.subtitle")}
        closeLabel={t("games.game2048.close")}
        onClose={onClose}
      />
      <div className="grid w-full grid-cols-2 gap-3">
        <Score label={t("games.game2048.score")} value={score} />
        <Score label={t("games.game2048.best")} value={best} />
      </div>
      <div className="game-board game-2048__board relative grid aspect-square grid-cols-4 gap-2 rounded-control bg-black/35 p-2 forced-color-adjust-none sm:gap-2.5 sm:p-2.5 forced-colors:bg-black">
        {board.flatMap((row, y) => row.map((value, x) => <Tile key={`${x}-${y}`} value={value} />))}
        {isOver && (
          <GameNotice>
            <p className="font-emoji text-page">😔</p>
            <h2>{t("games.game2048.gameOver")}</h2>
            <p className="font-semibold">
              {t("games.game2048.score")}
              {colon(lang)} {score}
            </p>
            <div className="flex flex-wrap justify-center gap-2">
              <Button look="quiet" className="border-white/40 text-white" onClick={onClose}>
                {t("games.game2048.close")}
              </Button>
              <Button onClick={game.restart}>{t("games.game2048.playAgain")}</Button>
            </div>
          </GameNotice>
        )}
      </div>
      {hasWon && !isOver && (
        <p role="status" className="animate-rise text-center text-label text-balance">
          <b>🎉 {t("games.game2048.youWon")}</b>
          <br />
          {t("games.game2048.continueMessage")}
        </p>
      )}
      <footer className="flex w-full flex-wrap items-center justify-between gap-3 text-small text-text-secondary">
        <HowTo keys={t("games.game2048.controls")} touch={pick(lang, SWIPE)} />
        <Button look="quiet" onClick={game.restart} className="px-3 text-label">
          <RotateCcw aria-hidden="true" className="size-4" />
          {t("games.game2048.restart")}
        </Button>
      </footer>
    </GameLayer>
  );
}

const Score = ({ label, value }: { label: string; value: number }) => (
  <p className="rounded-control bg-field py-1.5 text-center">
    <span className="block text-small text-text-secondary">{label}</span>
    <b className="text-title tabular-nums">{value}</b>
  </p>
);
