import type { ReactNode } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { STACK_PIECES } from "./pieces";
import type { Stack } from "./rules";
import { STACK_TEXTS } from "./texts";
import { Preview } from "./Well";

/** Next piece, scores and keys: beside the well, or below it in a narrow window. */
export function Figures({ stack, best }: { stack: Stack; best: number }) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, STACK_TEXTS);
  const { nextPiece, score, level, lines } = stack;
  return (
    // Never higher than the well, which takes the room that the window leaves.
    <div className="@container-size grow max-sm:h-28 max-sm:w-full sm:max-w-40">
      <div className="grid gap-2 max-sm:grid-cols-3 sm:grid-cols-2">
        <Card label={t("games.stackAttack.next")} className="max-sm:row-span-2 sm:col-span-2">
          <div className="grid h-13 place-items-center">
            {nextPiece && <Preview piece={STACK_PIECES[nextPiece]} />}
          </div>
        </Card>
        <Card label={t("games.stackAttack.score")} className="sm:col-span-2">
          {score.toLocaleString()}
        </Card>
        <Card label={t("games.stackAttack.best")} className="sm:col-span-2">
          {best.toLocaleString()}
        </Card>
        <Card label={t("games.stackAttack.level")}>{level}</Card>
        <Card label={t("games.stackAttack.lines")}>{lines}</Card>
        <Card
          label={t("games.stackAttack.controls")}
          className="hidden text-left sm:col-span-2 sm:@min-[1px]:[@container(height>=400px)]:block"
        >
          <dl className="grid grid-cols-[auto_1fr] gap-x-2 text-small font-normal text-text-secondary">
            <Control keys="← →">{texts.move}</Control>
            <Control keys="↑">{texts.turn}</Control>
            <Control keys="↓">{texts.softDrop}</Control>
            <Control keys="Space">{texts.hardDrop}</Control>
            <Control keys="P">{texts.pause}</Control>
          </dl>
        </Card>
      </div>
    </div>
  );
}

interface CardProps {
  label: string;
  className?: string;
  children: ReactNode;
}

const Card = ({ label, className, children }: CardProps) => (
  <section className={classNames("min-w-0 rounded-control bg-field px-2 py-1.5 text-center", className)}>
    <h3 className="truncate text-tiny font-semibold text-text-secondary">{label}</h3>
    <div className="text-body font-bold tabular-nums">{children}</div>
  </section>
);

const Control = ({ keys, children }: { keys: string; children: string }) => (
  <>
    <dt className="text-text-primary">{keys}</dt>
    <dd className="truncate">{children}</dd>
  </>
);
