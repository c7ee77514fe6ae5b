interface AutoClose {
  /** How long the Safe stays open without anybody; null while it doesn't lock itself. */
  minutes: () => number | null;
  /** Something is under way that nobody has to touch: a save, an import, a film. */
  isBusy: () => boolean;
  lock: () => void;
}

/** Goes by the clock, not by a timer: a device that has slept locks the Safe at the first look at it. */
export function createAutoClose({ minutes, isBusy, lock }: AutoClose) {
  let lastActive = Date.now();

  /** Answers whether the time is over. */
  const look = (): boolean => {
    const allowed = minutes();
    if (allowed === null || Date.now() - lastActive < allowed * 60_000) return false;
    if (isBusy()) {
      lastActive = Date.now();
      return false;
    }
    lock();
    return true;
  };

  return {
    look,
    /** Somebody is there, unless they come too late. */
    activity: () => {
      if (!look()) lastActive = Date.now();
    },
  };
}
