/** How a game is played, for those who have keys and for those who have fingers. */
export const HowTo = ({ keys, touch }: { keys: string; touch: string }) => (
  <>
    <span className="pointer-coarse:hidden">{keys}</span>
    <span className="not-pointer-coarse:hidden">{touch}</span>
  </>
);
