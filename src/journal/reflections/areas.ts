export interface Labels {
  labelDe: string;
  labelEn: string;
  labelEs: string;
}

const area = <Key extends string>(key: Key, labelEn: string, labelDe: string, labelEs: string) => ({
  key,
  labelDe,
  labelEn,
  labelEs,
});

/** The areas of life that the monthly check asks for, in the order in which they are shown. */
export const REFLECTION_CATEGORIES = [
  area("overallMood", "Overall Mood", "Gesamtstimmung", "Estado de ánimo"),
  area("gratitude", "Gratitude", "Dankbarkeit", "Gratitud"),
  area("mindfulness", "Mindfulness", "Achtsamkeit", "Atención plena"),
  area("family", "Family", "Familie", "Familia"),
  area("friends", "Friends", "Freunde", "Amigos"),
  area("partnership", "Partnership", "Partnerschaft", "Pareja"),
  area("fun", "Fun", "Spaß", "Diversión"),
  area("calmness", "Calm & Serenity", "Ruhe & Gelassenheit", "Calma y serenidad"),
  area("selfCare", "Time for Yourself", "Zeit für dich", "Tiempo para ti"),
  area("nutrition", "Healthy Eating", "Gesund essen", "Comer sano"),
  area("hydration", "Water Intake", "Wasser trinken", "Beber agua"),
  area("exercise", "Exercise", "Sport", "Deporte"),
  area("goingOut", "Going Outside", "Nach draußen gehen", "Salir al aire libre"),
  area("health", "Health", "Gesundheit", "Salud"),
  area("creativity", "Creativity", "Kreativität", "Creatividad"),
  area("finances", "Finances", "Finanzen", "Finanzas"),
  area("work", "Work & Education", "Arbeit & Ausbildung", "Trabajo y formación"),
  area("thoughts", "Thoughts & Emotions", "Gedanken & Emotionen", "Pensamientos y emociones"),
  area("present", "The Present", "Die Gegenwart", "El presente"),
  area("future", "The Future", "Die Zukunft", "El futuro"),
] as const;

export type ReflectionCategory = (typeof REFLECTION_CATEGORIES)[number];
export type AreaKey = ReflectionCategory["key"];

interface AreaGroup extends Labels {
  key: string;
  categories: readonly AreaKey[];
}

/** How the areas stand together once a check is written. Each belongs to one group. */
export const REFLECTION_CATEGORY_GROUPS: readonly AreaGroup[] = [
  {
    ...area("mind", "Mind & Soul", "Geist & Seele", "Mente y alma"),
    categories: ["overallMood", "gratitude", "mindfulness", "calmness", "thoughts"],
  },
  {
    ...area("social", "Social & Relationships", "Soziales & Beziehungen", "Vida social y relaciones"),
    categories: ["family", "friends", "partnership", "fun"],
  },
  {
    ...area("body", "Body & Health", "Körper & Gesundheit", "Cuerpo y salud"),
    categories: ["nutrition", "hydration", "exercise", "goingOut", "health"],
  },
  {
    ...area("growth", "Growth & Future", "Wachstum & Zukunft", "Crecimiento y futuro"),
    categories: ["selfCare", "creativity", "finances", "work", "present", "future"],
  },
];

export const areasOf = ({ categories }: AreaGroup): ReflectionCategory[] =>
  REFLECTION_CATEGORIES.filter(({ key }) => categories.includes(key));

export const labelOf = ({ labelDe, labelEn, labelEs }: Labels, lang: string): string =>
  ({ de: labelDe, es: labelEs })[lang] ?? labelEn;

type Ratings = Readonly<Record<string, number>>;

const ratedScores = (ratings: Ratings): number[] =>
  REFLECTION_CATEGORIES.map(({ key }) => ratings[key] ?? 0).filter((score) => score > 0);

const mean = (scores: number[]) => scores.reduce((sum, score) => sum + score, 0) / scores.length;

/** The mean of what was rated, and how far it moved since the check before. Nothing without a rating. */
export function averageOf(ratings: Ratings, before: Ratings = {}) {
  const scores = ratedScores(ratings);
  if (scores.length === 0) return undefined;
  const average = mean(scores);
  const earlier = ratedScores(before);
  const change = earlier.length > 0 ? Math.round((average - mean(earlier)) * 10) / 10 : 0;
  return { average, change, rated: scores.length };
}
