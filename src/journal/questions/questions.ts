import { pick } from "#/lib/text";
import { REFLECTION_QUESTIONS, type ReflectionQuestion } from "./catalogue";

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

export const questionText = (lang: string, question: ReflectionQuestion): string =>
  pick<string>(lang, question);
