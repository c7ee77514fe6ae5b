import { createRequiredContext } from "#/lib/createRequiredContext";
import type { ShownAttachment } from "../attachments/shown";
import type { NotesWindow } from "./notesWindow";

interface SafeWindowValue {
  notes: NotesWindow;
  /** Lets the user choose files; `add` gets them, and later the parts of an exported chat. */
  handleAttachmentPick(add: (attachments: ShownAttachment[]) => void): void;
  openChatViewer(list: readonly ShownAttachment[]): void;
  openSettings(): void;
}

export const [SafeWindowContext, useSafeWindow] = createRequiredContext<SafeWindowValue>(
  "useSafeWindow must be used inside the Safe's window",
);
