import type { ReflectionQuestion } from "./questions";

/** In order of their numbers, from 1 without a gap: entries store the number. */
export const REFLECTION_QUESTIONS: readonly ReflectionQuestion[] = [
  {
    id: 1,
    de: "Welcher Ort deiner Kindheit fühlt sich noch nach Zuhause an?",
    en: "Which place of your childhood still feels like home?",
    es: "¿Qué lugar de tu infancia aún sientes como hogar?",
  },
];
