import { REFLECTION_QUESTIONS } from "./questionCatalogue";

/** A question that invites a grateful memory. French and Italian readers see the English text. */
export interface ReflectionQuestion {
  id: number;
  de: string;
  en: string;
  es: string;
}

const DAY_MS = 86_400_000;

/**
 * The question of a day; none when the date isn't valid. It counts real time, not calendar days: entries
 * without a stored question find theirs again only by exactly this rule.
 */
export function getQuestionOfTheDay(date = new Date()): ReflectionQuestion | undefined {
  const dayBeforeNewYear = new Date(date.getFullYear(), 0, 0);
  const day = Math.floor((date.getTime() - dayBeforeNewYear.getTime()) / DAY_MS);
  return REFLECTION_QUESTIONS[day % REFLECTION_QUESTIONS.length];
}

export const getQuestionById = (id: unknown): ReflectionQuestion | undefined =>
  REFLECTION_QUESTIONS.find((question) => question.id === id);
