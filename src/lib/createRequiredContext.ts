import { type Context, createContext, useContext } from "react";

/** A context whose hook fails with a clear message where its provider is missing. */
export function createRequiredContext<T>(missing: string): [Context<T | null>, () => T, () => T | null] {
  const context = createContext<T | null>(null);
  const useOptional = () => useContext(context);
  const useRequired = () => {
    const value = useContext(context);
    if (value === null) throw new Error(missing);
    return value;
  };
  return [context, useRequired, useOptional];
}
