import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { LAYERS } from "#/ui/layers";
import { unlinkLeaderboard } from "./boardLink";
import { useAccountDialog } from "./context";
import { Mistake, WorkButton } from "./controls";

/** The entry can stay on the board without the account, or go with the link. */
export function UnlinkDialog() {
  const { store, state, texts } = useAccountDialog();
  const { leaderboard, devices } = texts;
  const close = () => store.set({ unlinkConfirmOpen: false });
  return (
    <Dialog
      title={leaderboard.unlinkLeaderboard}
      layer={LAYERS.confirm}
      closesOnEscape={false}
      onClose={close}
    >
      <div className="mt-5 flex flex-col gap-3">
        <Mistake text={state.dialogError} />
        <WorkButton look="quiet" isBusy={state.isLinking} onClick={() => void unlinkLeaderboard(store, true)}>
          {leaderboard.keepEntry}
        </WorkButton>
        <WorkButton
          look="danger"
          isBusy={state.isLinking}
          onClick={() => void unlinkLeaderboard(store, false)}
        >
          {leaderboard.deleteEntry}
        </WorkButton>
        <Button look="plain" onClick={close}>
          {devices.cancel}
        </Button>
      </div>
    </Dialog>
  );
}
