import { CircleCheck, Heart, Lightbulb, type LucideIcon, Sparkles, Star, Sun } from "lucide-react";
import type { ReactNode } from "react";
import { useLanguage } from "#/i18n/context";
import { startOfDay } from "#/lib/dates";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { questionText } from "../../questions/questions";
import { quotesFor } from "../../quotes/defaultQuotes";
import { pickQuote } from "../../quotes/pickQuote";
import { useJournalPage } from "../context";

const isWritten = (text: string) => text.trim() !== "";

const isPastDay = (date: Date) => startOfDay(date) < startOfDay(new Date());

const QUESTION = { de: "Frage", en: "Question", es: "Pregunta", fr: "Question", it: "Domanda" };

/** A gratitude entry to read: a quote, and a card for each answer that was given. */
export function GratitudeEntryView() {
  const { lang, t } = useLanguage();
  const page = useJournalPage();
  const isPast = isPastDay(page.entryDate);
  const heading = (name: "Gratitude" | "GoodDay" | "Affirmation" | "GoodDeed" | "Learned" | "Highlight") =>
    t(`journal.quillaby.display${name}${isPast ? "Past" : ""}`);
  const gratitude = page.gratitudeItems.filter(isWritten);
  const question = page.reflectionQuestion;

  return (
    <section className="flex flex-col gap-3">
      <p className="mx-auto mb-2 max-w-md text-center text-label text-text-tertiary italic">
        "{pickQuote(quotesFor(lang, page.quotes), page.entryId)}"
      </p>
      {gratitude.length > 0 && (
        <AnswerCard look="gratitude" title={heading("Gratitude")}>
          <ul className="flex flex-col gap-1.5">
            {gratitude.map((text, i) => (
              // oxlint-disable-next-line react/no-array-index-key -- the same thing may stand there twice
              <li key={i} className="flex gap-2.5">
                <span
                  aria-hidden="true"
                  className="mt-[0.7em] size-1.5 shrink-0 rounded-full bg-accent-text"
                />
                <span className="min-w-0 wrap-anywhere">{text}</span>
              </li>
            ))}
          </ul>
        </AnswerCard>
      )}
      <AnswerCard look="goodDay" title={heading("GoodDay")} text={page.goodDay} />
      {question && (
        <AnswerCard look="question" title={questionText(lang, question)} text={page.reflectionAnswer} />
      )}
      <AnswerCard look="affirmation" title={heading("Affirmation")} text={page.affirmation}>
        <em>"{page.affirmation}"</em>
      </AnswerCard>
      <AnswerCard look="goodDeed" title={heading("GoodDeed")} text={page.goodDeed} />
      <AnswerCard look="learned" title={heading("Learned")} text={page.learned} />
      <AnswerCard look="highlight" title={heading("Highlight")} text={page.highlight} />
      {([1, 2] as const).map((number) =>
        page[`optional${number}Enabled`] ? (
          <AnswerCard
            key={number}
            look="optional"
            title={page[`optional${number}Text`] || `${pick(lang, QUESTION)} ${number}`}
            text={page[`optional${number}Answer`]}
          />
        ) : null,
      )}
    </section>
  );
}

interface CardLook {
  Icon?: LucideIcon;
  ink: string;
  /** A faint light of its colour; light themes keep all cards alike. */
  ground?: string;
}

const LOOKS = {
  gratitude: { Icon: Heart, ink: "text-accent-text" },
  goodDay: { Icon: Sun, ink: "text-yellow-400 in-data-[theme=light]:text-yellow-700" },
  question: {
    Icon: Lightbulb,
    ink: "text-cyan-400 in-data-[theme=light]:text-cyan-700",
    ground: "from-cyan-500/10 border-cyan-500/25",
  },
  affirmation: {
    Icon: Star,
    ink: "text-purple-400 in-data-[theme=light]:text-purple-700",
    ground: "from-purple-500/10 border-purple-500/25",
  },
  goodDeed: { Icon: CircleCheck, ink: "text-green-400 in-data-[theme=light]:text-green-700" },
  learned: { Icon: Lightbulb, ink: "text-blue-400 in-data-[theme=light]:text-blue-700" },
  highlight: {
    Icon: Sparkles,
    ink: "text-orange-400 in-data-[theme=light]:text-orange-700",
    ground: "from-orange-500/10 border-orange-500/25",
  },
  optional: { ink: "text-cyan-400 in-data-[theme=light]:text-cyan-700" },
} satisfies Record<string, CardLook>;

interface AnswerCardProps {
  look: keyof typeof LOOKS;
  title: string;
  /** Without a word in it there is no card. */
  text?: string;
  children?: ReactNode;
}

function AnswerCard({ look, title, text, children }: AnswerCardProps) {
  if (text !== undefined && !isWritten(text)) return null;
  const { Icon, ink, ground }: CardLook = LOOKS[look];
  return (
    <article
      className={classNames(
        "rounded-card border border-line bg-card px-5 py-4 shadow-card",
        ground && `bg-linear-135 to-transparent ${ground}`,
        "in-data-[theme=light]:border-line in-data-[theme=light]:bg-(--bg-secondary) in-data-[theme=light]:bg-none in-data-[theme=light]:shadow-none",
      )}
    >
      <h3
        className={classNames(
          "mb-1.5 flex items-start gap-2 text-label font-semibold wrap-anywhere",
          Icon ? "text-text-secondary" : ink,
        )}
      >
        {Icon && <Icon aria-hidden="true" className={classNames("mt-px size-4 shrink-0", ink)} />}
        {title}
      </h3>
      <div className="leading-relaxed wrap-anywhere">{children ?? text}</div>
    </article>
  );
}
