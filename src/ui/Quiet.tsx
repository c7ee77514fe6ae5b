/** The outline of a page that takes its time. Most pages are there before it can be seen. */
export function Quiet() {
  return (
    <div aria-hidden="true" className="quiet mx-auto w-full max-w-181 px-5 pt-8 md:pt-12">
      <div className="h-8 w-3/5 rounded-control bg-field" />
      <div className="mt-8 h-11 w-4/5 rounded-full bg-field" />
      <div className="mt-8 h-40 rounded-card bg-field" />
    </div>
  );
}
