/** Names a key; a phone has none. */
export const KeyCap = ({ children }: { children: string }) => (
  <kbd className="rounded-small border border-line bg-field px-1.5 py-0.5 font-sans text-tiny font-semibold text-text-secondary pointer-coarse:hidden">
    {children}
  </kbd>
);
