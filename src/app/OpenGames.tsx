import { useEffect } from "react";
import { lateView } from "#/frame/lateView";
import type { GameProps } from "#/games/frame/GameLayer";
import { GamePlace } from "#/games/frame/GamePlace";
import { SoleInput } from "#/games/frame/SoleInput";
import { useStore } from "#/lib/store";
import { whenIdle } from "#/lib/whenIdle";
import { chosenCoverGame, closeGame, openGame } from "./games";
import type { GameId, JournalStore } from "./journalState";

const lateGame = (importGame: Parameters<typeof lateView<GameProps>>[0]) =>
  lateView(importGame, { waiting: null });

/** Every game; of several open ones the later lies on top. */
const GAMES: Record<GameId, ReturnType<typeof lateGame>> = {
  snake: lateGame(async () => (await import("#/games/snake/SnakeGame")).SnakeGame),
  ticTacToe: lateGame(async () => (await import("#/games/ticTacToe/TicTacToeGame")).TicTacToeGame),
  game2048: lateGame(async () => (await import("#/games/game2048/Game2048")).Game2048),
  sudoku: lateGame(async () => (await import("#/games/sudoku/SudokuGame")).SudokuGame),
  stackAttack: lateGame(async () => (await import("#/games/stackAttack/StackAttackGame")).StackAttackGame),
  gotchi: lateGame(async () => (await import("#/games/gotchi/GotchiGame")).GotchiGame),
  antSim: lateGame(async () => (await import("#/games/antSim/AntSimGame")).AntSimGame),
  vivEra2: lateGame(async () => (await import("#/games/antWar/AntWarGame")).AntWarGame),
};
const GAME_IDS = Object.keys(GAMES) as GameId[];

const BoredomModal = lateView(async () => (await import("#/games/picker/BoredomModal")).BoredomModal, {
  waiting: null,
});

/** The open games and, above them, the picker. */
export function OpenGames({ journal }: { journal: JournalStore }) {
  const { openGames, showBoredomModal, settings } = useStore(journal);
  const coverGame = chosenCoverGame(settings);
  // It has to hide the page at once.
  useEffect(
    () =>
      coverGame &&
      whenIdle(() => {
        void GAMES[coverGame].load().catch(() => undefined);
      }),
    [coverGame],
  );

  const shown = GAME_IDS.filter((game) => openGames.includes(game));
  const closePicker = () => journal.set({ showBoredomModal: false });
  const play = (game: GameId) => () => {
    closePicker();
    openGame(journal, game);
  };
  return (
    <>
      {(showBoredomModal || shown.length > 0) && <SoleInput />}
      {shown.map((game) => {
        const Game = GAMES[game];
        const close = () => closeGame(journal, game);
        return (
          <GamePlace key={game} isCovered={showBoredomModal || game !== shown.at(-1)} onClose={close}>
            <Game onClose={close} />
          </GamePlace>
        );
      })}
      {showBoredomModal && (
        <BoredomModal
          onClose={closePicker}
          onPlaySnake={play("snake")}
          onPlayTicTacToe={play("ticTacToe")}
          onPlay2048={play("game2048")}
          onPlaySudoku={play("sudoku")}
          onPlayStackAttack={play("stackAttack")}
          onPlayGotchi={play("gotchi")}
          onPlayAntSim={play("antSim")}
        />
      )}
    </>
  );
}
