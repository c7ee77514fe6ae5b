import { useEffect, useState } from "react";
import { lateView } from "#/frame/lateView";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { whenIdle } from "#/lib/whenIdle";
import { Dialog } from "#/ui/Dialog";
import { LAYERS } from "#/ui/layers";
import { createDialogStore } from "./dialogState";
import { startDialog } from "./startDialog";
import { ACCOUNT_TITLES } from "./texts/titles";

const AccountViews = lateView(async () => (await import("./AccountViews")).AccountViews);
const TurnedAway = lateView(async () => (await import("./TurnedAway")).TurnedAway);

interface UserAccountModalProps {
  isOpen: boolean;
  onClose: () => void;
}

/**
 * The optional account. The page that opens it holds it for its whole life: it finds out who is signed in while
 * it is closed, and closing forgets nothing.
 */
export function UserAccountModal({ isOpen, onClose }: UserAccountModalProps) {
  const title = pick(useLanguage().lang, ACCOUNT_TITLES);
  const [store] = useState(createDialogStore);
  const { turnedAway } = useStore(store);
  useEffect(() => startDialog(store), [store]);
  useEffect(() => whenIdle(() => void AccountViews.load().catch(() => undefined)), []);
  return (
    <>
      {isOpen && (
        <Dialog
          label={title}
          width="lg"
          closesOnEscape={false}
          onClose={onClose}
          className="flex max-h-[calc(100dvh-2.5rem)] flex-col p-0!"
        >
          <AccountViews store={store} onClose={onClose} />
        </Dialog>
      )}
      {turnedAway && (
        <Dialog label={title} layer={LAYERS.prompt}>
          <TurnedAway reason={turnedAway} />
        </Dialog>
      )}
    </>
  );
}
