/** Two soft lights behind a quiet page; the light theme does without. */
export function Glow() {
  const light = "absolute rounded-full blur-[90px] opacity-(--glow)";
  return (
    <div aria-hidden="true" className="pointer-events-none fixed inset-0 -z-10 overflow-hidden bg-bg-900">
      <div className={`${light} -top-16 -left-32 size-96 bg-orange-500`} />
      <div className={`${light} top-1/4 -right-32 size-80 bg-accent`} />
    </div>
  );
}
