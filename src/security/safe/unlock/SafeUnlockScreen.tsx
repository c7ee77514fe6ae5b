interface SafeUnlockScreenProps {
  /** Leaves the Safe. */
  onClose: () => void;
}

/** Stands before a closed Safe and opens its session; without a password yet, it sets the first one. */
export function SafeUnlockScreen(_props: SafeUnlockScreenProps) {
  return null;
}
