/*
 * Shows a game of tic-tac-toe against the computer, with the scores, a status line, the board and
 * the buttons below it. The user plays X and the computer O. Clicks and keys go to the session,
 * whose store renders the component again with the new board, side to move, result and scores. Who
 * is to move and whether there is a result decide between them which side is lit, what the status
 * says and which cells look open.
 */
import { Bot, Circle, Hash, LoaderCircle, RotateCcw, Trophy, User, X } from "lucide-react";
import { type ReactNode, useEffect, useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { GameHeader } from "../frame/GameHeader";
import { GameLayer, type GameProps } from "../frame/GameLayer";
import { KeyCap } from "../frame/KeyCap";
import { chance } from "../frame/random";
import { useFirstGame } from "../frame/useFirstGame";
import { createGame } from "./game";
import type { Mark, Result } from "./rules";
import { TIC_TAC_TOE_TEXTS } from "./texts";

export function TicTacToeGame({ onClose }: GameProps) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, TIC_TAC_TOE_TEXTS);
  const { unlockAchievement } = useAchievements();
  // The function form creates the session on the first render only. Called directly, createGame
  // would run at each render, and the session keeps the unlockAchievement it was given then.
  const [game] = useState(() => createGame(chance, unlockAchievement));
  const { board, toMove, result, scores } = useStore(game.state);
  useFirstGame("has_played_tictactoe", "first_tictactoe");
  // The effect does nothing but return game.close as its cleanup, so it runs when the component
  // goes away. Like restart and resetScores it is passed without its object, so none of these may
  // rely on `this`.
  useEffect(() => game.close, [game]);

  // The result is asked first: once the game is over nobody is thinking, whatever toMove still
  // holds.
  const isThinking = !result && toMove === "O";
  const sideToMove = result ? undefined : toMove;
  // Enter and Space restart only once there is a result; before that the spread adds no keys. A
  // cell marked aria-disabled still gets its clicks, so game.play is also called for taken cells
  // and at the computer's turn, and has to turn those down itself.
  return (
    <GameLayer
      name={t("games.ticTacToe.name")}
      presses={{ Escape: onClose, ...(result && { Enter: game.restart, " ": game.restart }) }}
      className="max-w-96 gap-3!"
    >
      <GameHeader
        icon={<Hash className="size-7 text-accent-text" />}
        title={t("games.ticTacToe.name")}
        closeKey="ESC"
        onClose={onClose}
      />
      <div className="grid w-full grid-cols-[1fr_auto_1fr] items-center gap-3">
        <Side mark="X" isLit={sideToMove === "X"} name={t("games.ticTacToe.you")} score={scores.X} />
        <span className="text-label font-bold text-text-tertiary">VS</span>
        <Side mark="O" isLit={sideToMove === "O"} name={t("games.ticTacToe.computer")} score={scores.O} />
      </div>
      <p role="status" className="flex min-h-8 items-center gap-2 text-center font-semibold">
        <Status result={result} isThinking={isThinking} />
      </p>
      <div className="grid grid-cols-3 gap-2">
        {board.map((mark, cell) => (
          <button
            // A cell stays where it is.
            key={cell}
            type="button"
            aria-label={`${texts.cell} ${cell + 1}: ${mark ?? texts.free}`}
            // Not `disabled`: the focus would be lost at the computer's move.
            aria-disabled={toMove === "O" || result !== undefined || mark !== null}
            onClick={() => game.play(cell)}
            className={classNames(
              "grid size-[clamp(4rem,(100dvh-23rem)/3,6rem)] place-items-center rounded-control border bg-card transition duration-150",
              "aria-disabled:cursor-default not-aria-disabled:hover:border-accent-text not-aria-disabled:active:scale-95",
              result?.line?.includes(cell) ? "border-4 border-yellow-400" : "border-line",
              isThinking && !mark && "opacity-50",
            )}
          >
            {mark === "X" && (
              <X aria-hidden="true" strokeWidth={3} className="size-14 animate-rise text-blue-400" />
            )}
            {mark === "O" && (
              <Circle aria-hidden="true" strokeWidth={3.5} className="size-11 animate-rise text-red-400" />
            )}
          </button>
        ))}
      </div>
      <div className="flex flex-wrap justify-center gap-2">
        <Button onClick={game.restart}>
          <RotateCcw aria-hidden="true" className="size-4" />
          {result ? t("games.ticTacToe.playAgain") : t("games.ticTacToe.restart")}
        </Button>
        <Button look="quiet" onClick={game.resetScores}>
          {texts.resetScores}
        </Button>
      </div>
      <p className="flex flex-wrap items-center justify-center gap-2 text-small text-text-secondary">
        <span>{texts.click}</span>
        {result && (
          <span className="pointer-coarse:hidden">
            • <KeyCap>ENTER</KeyCap> {t("games.ticTacToe.restart")}
          </span>
        )}
        <span className="pointer-coarse:hidden">
          • <KeyCap>ESC</KeyCap> {t("general.close")}
        </span>
      </p>
    </GameLayer>
  );
}

/**
 * The class names are written out in full because Tailwind finds them by scanning the source text;
 * names put together from parts would get no styles.
 */
const SIDES = {
  X: { Icon: User, lit: "border-blue-400 bg-blue-500/20" },
  O: { Icon: Bot, lit: "border-red-400 bg-red-500/20" },
};

/**
 * The lit look depends on isLit alone, which is false for both sides after the end, since
 * sideToMove is undefined then.
 */
function Side({ mark, isLit, name, score }: { mark: Mark; isLit: boolean; name: string; score: number }) {
  const { Icon, lit } = SIDES[mark];
  return (
    <p
      className={classNames(
        "flex min-w-0 flex-col items-center rounded-control border px-2 py-2 text-center transition-colors duration-200",
        isLit ? lit : "border-line bg-card",
      )}
    >
      <Icon aria-hidden="true" className="size-5" />
      <span className="max-w-full truncate text-[min(var(--text-small),3.4vw)] text-text-secondary">
        {name} ({mark})
      </span>
      <b className="text-title tabular-nums">{score}</b>
    </p>
  );
}

/**
 * The order of the checks matters, as each one rules out a case for those below. isThinking is
 * true only without a result, so it can't hide the end of a game.
 */
function Status({ result, isThinking }: { result: Result | undefined; isThinking: boolean }): ReactNode {
  const { t } = useLanguage();
  if (isThinking) {
    return (
      <>
        {t("games.ticTacToe.computerTurn")}
        <LoaderCircle aria-hidden="true" className="size-5 animate-spin" />
      </>
    );
  }
  if (!result) return t("games.ticTacToe.yourTurn");
  // A draw is a value of winner and not a missing one, so it has to be sorted out before the last
  // case. What is left after the draw and O is a win for X, the user.
  if (result.winner === "draw") return t("games.ticTacToe.draw");
  if (result.winner === "O") return t("games.ticTacToe.computerWins");
  // One element can stand in two places, because React elements are only descriptions and each
  // place renders its own icon.
  const trophy = <Trophy aria-hidden="true" className="size-5 text-yellow-400" />;
  return (
    <>
      {trophy}
      {t("games.ticTacToe.youWin")}
      {trophy}
    </>
  );
}
