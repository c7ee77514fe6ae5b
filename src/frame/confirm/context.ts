import { createContext, useContext } from "react";

export interface ConfirmOptions {
  title?: string;
  message?: string;
  /** An extra line in a framed box. */
  description?: string;
  /** A plain sentence below the box. */
  note?: string;
  confirmText?: string;
  cancelText?: string;
  /**
   * Hears that somebody put the question away by Escape, a press beside it or the phone's Back. That means "no", too,
   * and here it can be told from the button, where that one throws something away.
   */
  onPutAway?: () => void;
}

/** True when the user said yes. */
export type Confirm = (options: ConfirmOptions) => Promise<boolean>;

export const ConfirmContext = createContext<{ confirm: Confirm } | null>(null);

const sayNo: Confirm = async () => false;

export function useConfirm(): Confirm {
  const context = useContext(ConfirmContext);
  if (context) return context.confirm;
  console.warn("useConfirm called outside ConfirmProvider, returning no-op");
  return sayNo;
}
