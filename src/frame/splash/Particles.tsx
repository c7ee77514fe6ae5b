import { type CSSProperties, useState } from "react";
import type { ParticleKind } from "./greeting";
import "./splash.css";

const between = (from: number, to: number) => from + Math.random() * (to - from);

const someParticles = (count: number) =>
  Array.from({ length: count }, (_, id) => ({
    id,
    size: between(10, 22),
    style: {
      "--duration": `${between(12, 20)}s`,
      "--delay": `${between(0, 5)}s`,
      "--twinkle": `${between(1, 3)}s`,
      "--twinkle-delay": `${between(0, 3)}s`,
      "--scale": between(0.5, 1),
      "--from-x": `${between(0, 100)}vw`,
      "--from-y": `${between(0, 100)}vh`,
      "--to-x": `${between(0, 100)}vw`,
      "--to-y": `${between(0, 100)}vh`,
    } as CSSProperties,
    left: `${between(0, 100)}%`,
    top: `${between(0, 100)}%`,
  }));

type Particle = ReturnType<typeof someParticles>[number];

/** One of three values, by what the number can be divided by. */
const byMultiple = <T,>(id: number, first: number, [a, b, c]: readonly [T, T, T]) =>
  id % first === 0 ? a : id % 3 === 0 ? b : c;

function Star({ id, size, style, left, top, isLight }: Particle & { isLight: boolean }) {
  const color = byMultiple(
    id,
    5,
    isLight ? ["#374151", "#4b5563", "#6b7280"] : ["#fcd34d", "#a5b4fc", "#ffffff"],
  );
  return (
    <span
      className="splash-particle splash-star"
      style={{ ...style, left, top, color, fontSize: size * 0.6 }}
    >
      {byMultiple(id, 4, ["✦", "✧", "·"])}
    </span>
  );
}

function Snowflake({ size, style, left, isLight }: Particle & { isLight: boolean }) {
  return (
    <span
      className="splash-particle splash-snow"
      style={{ ...style, left, fontSize: size, color: isLight ? "#6b7280" : "#ffffff" }}
    >
      ❄
    </span>
  );
}

function Dot({ size, style, isLight }: Particle & { isLight: boolean }) {
  const background = isLight ? "rgb(107 114 128 / 0.3)" : "rgb(255 255 255 / 0.2)";
  return (
    <span
      className="splash-particle splash-dot"
      style={{ ...style, width: size, height: size, background }}
    />
  );
}

const SHAPES = { stars: Star, snow: Snowflake, dots: Dot };

export function Particles({ kind, isLight }: { kind: ParticleKind; isLight: boolean }) {
  const [particles] = useState(() => someParticles(kind === "stars" ? 40 : 20));
  const Shape = SHAPES[kind];
  return particles.map((particle) => <Shape key={particle.id} {...particle} isLight={isLight} />);
}
