/** Expected failures are values, never exceptions. */
export type SuccessResult<T = unknown> =
  | ({ success: true } & T)
  | ({ success: false; error?: string } & Partial<T>);
export type OkResult<T = unknown> = ({ ok: true } & T) | ({ ok: false; error?: string } & Partial<T>);

export type Unsubscribe = () => void;
export type Subscribe<T = void> = (callback: (detail: T) => void) => Unsubscribe;
