import { LockBackground } from "#/security/lockScreen/LockBackground";
import { keepCovered, registerCover } from "./cover";

/** Looks like the lock screen's background, so that closing is one quiet step. */
export function JournalCover() {
  return (
    <dialog
      ref={registerCover}
      aria-label="Quillaby"
      onCancel={(event) => event.preventDefault()}
      onClose={keepCovered}
      className="fixed inset-0 m-0 size-full max-h-none max-w-none border-0 bg-bg-900 p-0 outline-none"
    >
      <LockBackground />
    </dialog>
  );
}
