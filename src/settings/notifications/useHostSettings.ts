import { useCallback, useRef, useState } from "react";
import { createQueue } from "#/lib/queue";

/**
 * A record of switches that the bridge keeps apart from the settings. A change shows at once and is stored
 * in its turn; one that can't be stored goes back to the stored value, unless a newer one waits.
 */
export function useHostSettings<T extends object>(
  defaults: T,
  store: (patch: Partial<T>) => Promise<unknown>,
  onFailed: (error: unknown) => void,
) {
  const [settings, setSettings] = useState(defaults);
  const [inTurn] = useState(createQueue);
  const stored = useRef(defaults);
  const newest = useRef<{ [Name in keyof T]?: symbol }>({});

  /** Takes over what the bridge answers; an empty answer leaves the defaults. */
  const show = useCallback((answer: Partial<T> | undefined) => {
    if (!answer || Object.keys(answer).length === 0) return;
    stored.current = { ...stored.current, ...answer };
    setSettings(stored.current);
  }, []);

  const change = async <Name extends keyof T>(name: Name, value: T[Name]) => {
    const turn = Symbol();
    newest.current[name] = turn;
    setSettings((shown) => ({ ...shown, [name]: value }));
    try {
      await inTurn(() => store({ [name]: value } as unknown as Partial<T>));
      stored.current = { ...stored.current, [name]: value };
    } catch (error) {
      onFailed(error);
      if (newest.current[name] === turn) {
        setSettings((shown) => ({ ...shown, [name]: stored.current[name] }));
      }
    }
  };
  return { settings, show, change };
}
