export const MAKER = "Quillaby Studio";

const FOR_WHOM = ["u", "all", "believers", "♥"];

/** Whom all this is for, one after another. */
export function Signature() {
  return (
    <p className="about-signature font-mono text-label" aria-label={`${MAKER} for ${FOR_WHOM.join(", ")}`}>
      <span className="about-flow font-semibold">{MAKER}</span> for{" "}
      <span aria-hidden="true" className="about-words">
        {FOR_WHOM.map((word, i) => (
          <span key={word} className="about-flow font-semibold" style={{ animationDelay: `${2 * i}s` }}>
            {word}
          </span>
        ))}
      </span>
    </p>
  );
}
