/*
 * Shows the Sudoku layer and connects keys and buttons to one game session. SudokuGame makes the
 * session after the first render and shows a loading text until then; Playing takes over once it
 * exists. The parts below it receive the same session and read its store themselves, so a change
 * made through a key also reaches the buttons and figures. Completing the puzzle swaps the keys
 * for those of a restart and lays a notice over the grid.
 */
import { Grid3x3, Lightbulb, Lock, Pencil, RotateCcw, Trophy } from "lucide-react";
import { type ReactNode, useEffect, useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { useLanguage } from "#/i18n/context";
import { noteFlag, readFlag } from "#/lib/storage";
import { useStore } from "#/lib/store";
import { colon, formatCountdown, pick } from "#/lib/text";
import { useInterval } from "#/lib/useInterval";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { GameHeader } from "../frame/GameHeader";
import { GameLayer, type GameProps } from "../frame/GameLayer";
import { GameNotice } from "../frame/GameNotice";
import { KeyCap } from "../frame/KeyCap";
import { chance } from "../frame/random";
import { createGame, isClean, type SudokuSession } from "./game";
import { LEVELS } from "./rules";
import { SudokuGrid } from "./SudokuGrid";
import { SUDOKU_TEXTS } from "./texts";

const DIGITS = [1, 2, 3, 4, 5, 6, 7, 8, 9];

/**
 * The session lives in this component's state, so it lasts as long as the layer is mounted. Escape
 * closes the layer even while the puzzle is still being made.
 */
export function SudokuGame({ onClose }: GameProps) {
  const { t } = useLanguage();
  const { unlockAchievement } = useAchievements();
  // Undefined until the effect below has run. That effect keeps a session that already exists, so
  // running it again, as when unlockAchievement changes, does not replace the puzzle being played.
  const [game, setGame] = useState<SudokuSession>();
  useEffect(() => {
    // Reads first, so the flag is not written again on each opening.
    if (!readFlag("has_played_sudoku")) noteFlag("has_played_sudoku");
    unlockAchievement("first_sudoku");
  }, [unlockAchievement]);
  // A slow phone takes a moment to make a puzzle; the layer stands by then.
  useEffect(
    () => setGame((current) => current ?? createGame(chance, unlockAchievement)),
    [unlockAchievement],
  );

  // Playing is a component of its own because its hooks need a session, and hooks may not be
  // called conditionally.
  if (game) return <Playing game={game} onClose={onClose} />;
  return (
    <GameLayer name="Sudoku" presses={{ Escape: onClose }}>
      <p>{t("games.sudoku.loading")}</p>
    </GameLayer>
  );
}

/**
 * Arrow keys are handed over as moves and all others as presses. Once the puzzle is complete, the
 * moves, digits and editing keys are withdrawn, and Enter and the space bar start a new game
 * instead; Escape works in both states.
 */
function Playing({ game, onClose }: { game: SudokuSession; onClose: () => void }) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, SUDOKU_TEXTS);
  const { isCompleted, difficulty, elapsedTime, gamesWon } = useStore(game.state);
  // A completed puzzle passes null instead of a period, as its time must stand still. The period
  // is a second, and elapsedTime is multiplied by 1000 for display because the formatter takes
  // milliseconds.
  useInterval(game.tick, isCompleted ? null : 1000);

  // Wrapped so that nothing handed to a key handler can end up as the level that start accepts.
  const restart = () => game.start();
  // Makes a handler for one direction, rows first: move(-1, 0) goes one row up and move(0, 1) one
  // column to the right.
  const move = (rows: number, columns: number) => () => game.moveSelection(rows, columns);
  const moves = {
    ArrowUp: move(-1, 0),
    ArrowDown: move(1, 0),
    ArrowLeft: move(0, -1),
    ArrowRight: move(0, 1),
  };
  // Object keys become strings, so the digit 5 is found under "5", the name of the pressed key.
  const digits = Object.fromEntries(DIGITS.map((digit) => [digit, () => game.enter(digit)]));
  // These methods are passed on without their object, here and to the buttons, so they must work
  // without relying on this.
  const presses = { ...digits, Delete: game.clear, Backspace: game.clear, n: game.toggleNotes, h: game.hint };

  return (
    <GameLayer
      name="Sudoku"
      moves={isCompleted ? undefined : moves}
      presses={{ Escape: onClose, ...(isCompleted ? { Enter: restart, " ": restart } : presses) }}
      className="card max-w-md gap-3! p-3 sm:p-5"
    >
      <GameHeader
        icon={<Grid3x3 className="size-7 text-amber-400" />}
        title="Sudoku"
        subtitle={t("games.sudoku.fillGrid")}
        onClose={onClose}
      />
      <div className="grid w-full grid-cols-3 gap-2">
        <Figure label={t("games.sudoku.time")}>{formatCountdown(elapsedTime * 1000)}</Figure>
        <Figure label={t("games.sudoku.difficulty")}>
          <span className={difficulty === "extreme" ? "text-red-400" : "text-amber-400"}>
            {t(`games.sudoku.${difficulty}`)}
          </span>
        </Figure>
        <Figure
          label={
            <>
              <Trophy aria-hidden="true" className="inline size-3.5" /> {t("games.sudoku.won")}
            </>
          }
        >
          {gamesWon}
        </Figure>
      </div>
      {/* As wide as it may be high. */}
      <div className="relative w-full max-w-[max(16.5rem,calc(100dvh-24.5rem))] rounded-small">
        <SudokuGrid game={game} emptyLabel={texts.empty} />
        {isCompleted && <Completed game={game} />}
      </div>
      <Controls game={game} />
      <Levels game={game} />
      <p className="flex flex-wrap items-center justify-center gap-1.5 text-small text-text-secondary pointer-coarse:hidden">
        <KeyCap>1-9</KeyCap> {texts.numbers} • <KeyCap>N</KeyCap> {t("games.sudoku.notes")} •{" "}
        <KeyCap>H</KeyCap> {t("games.sudoku.hint")} • <KeyCap>↑↓←→</KeyCap> {texts.navigation}
      </p>
    </GameLayer>
  );
}

/**
 * Long labels are cut off rather than wrapped, and text sizes are capped by the viewport's width,
 * so three figures fit side by side on a narrow phone.
 */
const Figure = ({ label, children }: { label: ReactNode; children: ReactNode }) => (
  <p className="min-w-0 rounded-control bg-field px-1 py-1 text-center">
    <span className="block truncate text-[min(var(--text-small),3.4vw)] text-text-secondary">{label}</span>
    <b className="text-[min(var(--text-body),5vw)] tabular-nums">{children}</b>
  </p>
);

/**
 * Shared by the digit, tool and level buttons. Classes added to it that set the same property need
 * the "!" suffix, as in "text-title!", since the order of class names does not decide which one
 * wins.
 */
const CONTROL =
  "flex min-h-11 min-w-0 items-center justify-center gap-1.5 rounded-control border border-line bg-field px-1 text-label font-semibold wrap-anywhere hyphens-auto transition duration-150 hover:border-amber-400 active:scale-95";

/** Two rows of fingers' width on a phone, one row of digits elsewhere. */
function Controls({ game }: { game: SudokuSession }) {
  const { t } = useLanguage();
  const { isTakingNotes, hintsUsed } = useStore(game.state);
  // The spans must add up to the columns. On a phone there are ten: nine digits and the clear
  // button take two each and fill two rows, then notes and hint take five each. On wider screens
  // there are nine: one for each digit, then three for each of the other buttons.
  return (
    <div className="grid w-full grid-cols-10 gap-1.5 sm:grid-cols-9">
      {DIGITS.map((digit) => (
        <button
          key={digit}
          type="button"
          onClick={() => game.enter(digit)}
          className={classNames(CONTROL, "text-title! max-sm:col-span-2")}
        >
          {digit}
        </button>
      ))}
      <button
        type="button"
        aria-label={t("games.sudoku.clear")}
        onClick={game.clear}
        className={classNames(CONTROL, "col-span-2 sm:col-span-3")}
      >
        ✕ <span className="max-sm:hidden">{t("games.sudoku.clear")}</span>
      </button>
      <button
        type="button"
        aria-pressed={isTakingNotes}
        onClick={game.toggleNotes}
        className={classNames(
          CONTROL,
          "col-span-5 sm:col-span-3",
          isTakingNotes && "border-amber-400 bg-amber-500/25!",
        )}
      >
        <Pencil aria-hidden="true" className="size-4 shrink-0" />
        {t("games.sudoku.notes")} {t(isTakingNotes ? "games.sudoku.notesOn" : "games.sudoku.notesOff")}
      </button>
      <button type="button" onClick={game.hint} className={classNames(CONTROL, "col-span-5 sm:col-span-3")}>
        <Lightbulb aria-hidden="true" className="size-4 shrink-0" />
        {t("games.sudoku.hint")} ({hintsUsed})
      </button>
    </div>
  );
}

/** Each begins a new game at once. */
function Levels({ game }: { game: SudokuSession }) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, SUDOKU_TEXTS);
  // Read from the store, so the lock disappears as soon as the session reports the extreme level
  // as unlocked.
  const { difficulty, isExtremeUnlocked } = useStore(game.state);
  return (
    <div className="flex w-full flex-wrap justify-center gap-1.5">
      {LEVELS.map((level) => {
        // The other levels are open from the start.
        const isLocked = level === "extreme" && !isExtremeUnlocked;
        return (
          <button
            key={level}
            type="button"
            aria-pressed={level === difficulty}
            aria-disabled={isLocked}
            onClick={() => {
              // The button is marked with aria-disabled instead of disabled so that it can still
              // take the focus and show its tooltip to keyboard users. It therefore still receives
              // clicks, and this check is what keeps a locked level from starting.
              if (!isLocked) game.start(level);
            }}
            className={classNames(
              CONTROL,
              "group relative grow px-2 text-small!",
              level === difficulty && "border-amber-400 bg-amber-500/25!",
              isLocked && "text-text-tertiary",
            )}
          >
            {isLocked && <Lock aria-hidden="true" className="size-3.5 shrink-0" />}
            {t(`games.sudoku.${level}`)}
            {isLocked && (
              <span
                role="tooltip"
                className="pointer-events-none absolute right-0 bottom-full z-10 mb-2 hidden w-52 rounded-control border border-line bg-bg-800 p-2 font-normal text-text-primary shadow-float group-hover:block group-focus-visible:block"
              >
                <b>{texts.locked}</b>
                <br />
                {texts.condition}
              </span>
            )}
          </button>
        );
      })}
      <Button look="quiet" className="grow px-2! text-small" onClick={() => game.start()}>
        <RotateCcw aria-hidden="true" className="size-4" />
        {texts.newGame}
      </Button>
    </div>
  );
}

/**
 * Defined outside the component so that it stays the same function. React calls a ref again when
 * it is given a new function, so an inline one would pull the focus back on each render. It is
 * called with null when the button goes away.
 */
const takeFocus = (button: HTMLElement | null) => button?.focus();

function Completed({ game }: { game: SudokuSession }) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, SUDOKU_TEXTS);
  // Takes the whole state because isClean needs it. The message about the extreme level appears
  // after a hard puzzle that passes that test, and the time and hints shown are those of the
  // puzzle just completed.
  const state = useStore(game.state);
  return (
    <GameNotice>
      <p className="font-emoji text-page">🎉</p>
      <h2>{t("games.sudoku.congratulations")}</h2>
      <p>
        {t("games.sudoku.time")}
        {colon(lang)} {formatCountdown(state.elapsedTime * 1000)}
        <br />
        {texts.hintsUsed}
        {colon(lang)} {state.hintsUsed}
      </p>
      {state.difficulty === "hard" && isClean(state) && (
        <p className="text-label">
          <b>🔓 {t("games.sudoku.extremeUnlocked")}</b>
          <br />
          {texts.seventeen}
        </p>
      )}
      {/* Takes the focus from the grid, where Enter would press a cell. */}
      <Button ref={takeFocus} onClick={() => game.start()}>
        {t("games.sudoku.playAgain")}
      </Button>
    </GameNotice>
  );
}
