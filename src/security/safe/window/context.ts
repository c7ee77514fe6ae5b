import { createRequiredContext } from "#/lib/createRequiredContext";
import type { ShownAttachment } from "../attachments/shown";
import type { NotesWindow } from "./notesWindow";

interface SafeWindowValue {
  notes: NotesWindow;
  /** Lets the user choose files; `add` gets them, and later the parts of an exported chat. */
  handleAttachmentPick(add: (attachments: ShownAttachment[]) => void): void;
  /** Covers the window while a file is decrypted, until `uncover` or the end, and tells when that fails. */
  whileOpening(name: string, open: (uncover: () => void) => Promise<void>): void;
  openChatViewer(list: readonly ShownAttachment[]): void;
  openSettings(): void;
}

export const [SafeWindowContext, useSafeWindow] = createRequiredContext<SafeWindowValue>(
  "useSafeWindow must be used inside the Safe's window",
);
