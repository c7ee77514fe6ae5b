/** Expected failures are values, never exceptions. */
export type SuccessResult<T = unknown> =
  | ({ success: true } & T)
  | ({ success: false; error?: string } & Partial<T>);
export type OkResult<T = unknown> = ({ ok: true } & T) | ({ ok: false; error?: string } & Partial<T>);

/**
 * How the file behind a list was found. "damaged": it held no list; it is kept beside the new one.
 * "unreadable": it can't be opened now, a later call may succeed.
 */
export type FileCondition = "sound" | "damaged" | "unreadable";

export type Unsubscribe = () => void;
export type Subscribe<T = void> = (callback: (detail: T) => void) => Unsubscribe;
