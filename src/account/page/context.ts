import { createRequiredContext } from "#/lib/createRequiredContext";
import type { AccountDialogState, DialogStore } from "./dialogState";
import type { AccountTexts } from "./texts/en";

export interface AccountDialogValue {
  store: DialogStore;
  state: AccountDialogState;
  texts: AccountTexts;
  lang: string;
  onClose: () => void;
}

/** What every view of the account dialog can reach. */
export const [AccountDialogContext, useAccountDialog] = createRequiredContext<AccountDialogValue>(
  "useAccountDialog must be used within the account dialog",
);
