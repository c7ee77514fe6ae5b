export interface FileChoice {
  /** Kinds of files, as an input field takes them: "image/*", ".quillaby". */
  accept?: string;
  multiple?: boolean;
  /** Asks a phone for a new picture from this camera instead of a stored file. */
  capture?: "user" | "environment";
}

interface OpenChooser {
  answer: (files: File[]) => void;
}

let openChooser: OpenChooser | null = null;

/** Some web views never say that the choice was cancelled; this long after the return it is over. */
const ANSWER_AFTER_RETURN_MS = 1000;

/**
 * True while the device shows the chooser that the page itself opened. On a phone that takes the app to
 * the background, which then isn't leaving it.
 */
export const isChoosingFile = (): boolean => openChooser !== null;

function openChooserOf(input: HTMLInputElement, onAnswer: (files: File[]) => void): void {
  openChooser?.answer([]);
  const answered = new AbortController();
  const { signal } = answered;
  const chooser: OpenChooser = {
    answer: (files) => {
      closed();
      answered.abort();
      onAnswer(files);
    },
  };
  const closed = () => {
    if (openChooser === chooser) openChooser = null;
    document.removeEventListener("visibilitychange", onReturn);
  };
  // A late answer still counts: only the permission to be away ends.
  const onReturn = () => {
    if (!document.hidden) setTimeout(closed, ANSWER_AFTER_RETURN_MS);
  };

  input.addEventListener("change", () => chooser.answer([...(input.files ?? [])]), { signal });
  input.addEventListener("cancel", () => chooser.answer([]), { signal });
  document.addEventListener("visibilitychange", onReturn);
  openChooser = chooser;
  input.click();
}

/** Opens a file field that stands on the page unseen; its own listeners get the choice. */
export const openFileField = (input: HTMLInputElement): void => openChooserOf(input, () => undefined);

/**
 * Lets the user choose files of the device; none when the choice is cancelled. Every file chooser of the
 * journal opens here. Call it directly from a press: browsers open no chooser on their own account.
 */
export function chooseFiles({ accept = "", multiple = false, capture }: FileChoice = {}): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement("input");
    Object.assign(input, { type: "file", accept, multiple, hidden: true });
    if (capture) input.setAttribute("capture", capture);
    // Some web views forget an input that isn't on the page.
    document.body.append(input);
    openChooserOf(input, (files) => {
      input.remove();
      resolve(files);
    });
  });
}

/** The same for a single file. */
export async function chooseFile(choice: Omit<FileChoice, "multiple"> = {}): Promise<File | undefined> {
  const [file] = await chooseFiles(choice);
  return file;
}
