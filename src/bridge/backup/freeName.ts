/** Puts the mark before the ending. */
const marked = (name: string, mark: string): string => name.replace(/(\.[^.]*)?$/, ` ${mark}$&`);

/**
 * The name, or with a number the first that no file has: "day.quillaby", "day (2).quillaby". Where nobody can say which
 * files there are, the time makes it another one.
 */
export function freeName(name: string, files: readonly { name: string }[] | null | undefined): string {
  if (!files) return marked(name, new Date().toISOString().slice(11, 19).replaceAll(":", "-"));
  // As ".name.icloud", a file may lie in iCloud alone.
  const held = new Set(files.map((file) => file.name.replace(/^\.(.+)\.icloud$/, "$1")));
  let free = name;
  for (let number = 2; held.has(free); number++) free = marked(name, `(${number})`);
  return free;
}
