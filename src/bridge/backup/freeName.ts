/** The name, or with a number the first that no file has: "day.quillaby", "day (2).quillaby". */
export function freeName(name: string, files: readonly { name: string }[]): string {
  // As ".name.icloud", a file may lie in iCloud alone.
  const held = new Set(files.map((file) => file.name.replace(/^\.(.+)\.icloud$/, "$1")));
  let free = name;
  for (let number = 2; held.has(free); number++) free = markedName(name, `(${number})`);
  return free;
}

/** Puts the mark before the ending. */
export const markedName = (name: string, mark: string): string => name.replace(/(\.[^.]*)?$/, ` ${mark}$&`);
