export interface FileChoice {
  /** Kinds of files, as an input field takes them: "image/*", ".quillaby". */
  accept?: string;
  multiple?: boolean;
  /** Asks a phone for a new picture from this camera instead of a stored file. */
  capture?: "user" | "environment";
}

/** Ends the last choice without a file. */
let giveUp = (): void => undefined;

/**
 * Lets the user choose files of the device; none when the choice is cancelled. Call it directly from a
 * press: browsers open no chooser on their own account.
 */
export function chooseFiles({ accept = "", multiple = false, capture }: FileChoice = {}): Promise<File[]> {
  giveUp();
  return new Promise((resolve) => {
    const input = document.createElement("input");
    Object.assign(input, { type: "file", accept, multiple, hidden: true });
    if (capture) input.setAttribute("capture", capture);
    const answer = (files: File[]) => {
      input.remove();
      resolve(files);
    };
    giveUp = () => answer([]);
    input.addEventListener("change", () => answer([...(input.files ?? [])]));
    input.addEventListener("cancel", giveUp);
    // Some web views forget an input that isn't on the page.
    document.body.append(input);
    input.click();
  });
}

/** The same for a single file. */
export async function chooseFile(choice: Omit<FileChoice, "multiple"> = {}): Promise<File | undefined> {
  const [file] = await chooseFiles(choice);
  return file;
}

/** Some web views never say that the choice was cancelled; this long after the return it is over. */
const ANSWER_AFTER_RETURN_MS = 1000;

let isOpen = false;

/**
 * True while the device shows a file chooser that the page opened, by `chooseFile` or by a field of its own.
 * On a phone that takes the app to the background, which then isn't leaving it.
 */
export const isChoosingFile = (): boolean => isOpen;

/** Tells of each chooser before it opens. */
export function watchFileChoosers(onOpen: () => void): void {
  let ending: ReturnType<typeof setTimeout> | undefined;
  const end = () => {
    isOpen = false;
  };
  const onClick = ({ target }: Event) => {
    clearTimeout(ending);
    // Whoever can press something else has no chooser before them any more.
    isOpen = target instanceof HTMLInputElement && target.type === "file";
    if (isOpen) onOpen();
  };
  document.addEventListener("click", onClick, { capture: true });
  document.addEventListener("change", end, { capture: true });
  document.addEventListener("cancel", end, { capture: true });
  document.addEventListener("visibilitychange", () => {
    if (!document.hidden) ending = setTimeout(end, ANSWER_AFTER_RETURN_MS);
  });
}
