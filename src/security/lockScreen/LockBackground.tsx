import { Glow } from "#/frame/Glow";
import "./lockScreen.css";

/** The evening sky behind the lock screen; it hides whatever lies under it. */
export function LockBackground() {
  return (
    <>
      <Glow />
      <div aria-hidden="true" className="pointer-events-none fixed inset-0 -z-10 overflow-hidden">
        <div className="lock-sky" />
      </div>
    </>
  );
}
