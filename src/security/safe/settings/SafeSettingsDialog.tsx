interface SafeSettingsDialogProps {
  onClose: () => void;
}

/** The Safe's own protection; it stands in place of the window until it is closed. */
export function SafeSettingsDialog(_props: SafeSettingsDialogProps) {
  return null;
}
