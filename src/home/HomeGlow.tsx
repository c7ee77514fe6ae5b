/** Three soft lights behind the page; the light theme does without. */
export function HomeGlow() {
  const light = "absolute rounded-full blur-[90px] opacity-(--glow)";
  return (
    <div aria-hidden="true" className="pointer-events-none fixed inset-0 -z-10 overflow-hidden">
      <div className={`${light} -top-20 -left-32 size-96 bg-orange-500 md:left-48`} />
      <div className={`${light} top-1/4 -right-32 size-80 bg-blue-500`} />
      <div className={`${light} -bottom-32 -left-24 size-80 bg-purple-500 md:left-56`} />
    </div>
  );
}
