import { type ReactNode, useCallback, useState } from "react";
import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { LAYERS } from "#/ui/layers";

/** Something the user has to know: it stays until it was read, and `tell` answers then. */
export function useNotice(): { notice: ReactNode; tell: (text: string) => Promise<void> } {
  const [told, setTold] = useState<{ text: string; close: () => void } | null>(null);
  const tell = useCallback(
    (text: string) =>
      new Promise<void>((resolve) => {
        const close = () => {
          setTold(null);
          resolve();
        };
        setTold({ text, close });
      }),
    [],
  );
  const notice = told && (
    <Dialog label={told.text} onClose={told.close} layer={LAYERS.confirm}>
      <p className="wrap-anywhere">{told.text}</p>
      <Button onClick={told.close} className="mt-6 w-full">
        OK
      </Button>
    </Dialog>
  );
  return { notice, tell };
}
