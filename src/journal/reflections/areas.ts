import { pick } from "#/lib/text";

export interface Labels {
  labelDe: string;
  labelEn: string;
  labelEs: string;
  labelFr: string;
  labelIt: string;
}

const area = <Key extends string>(
  key: Key,
  labelEn: string,
  labelDe: string,
  labelEs: string,
  labelFr: string,
  labelIt: string,
) => ({ key, labelDe, labelEn, labelEs, labelFr, labelIt });

/** The areas of life that the monthly check asks for, in the order in which they are shown. */
export const REFLECTION_CATEGORIES = [
  area(
    "overallMood",
    "Overall Mood",
    "Gesamtstimmung",
    "Estado de ánimo",
    "Humeur générale",
    "Umore generale",
  ),
  area("gratitude", "Gratitude", "Dankbarkeit", "Gratitud", "Gratitude", "Gratitudine"),
  area("mindfulness", "Mindfulness", "Achtsamkeit", "Atención plena", "Pleine conscience", "Consapevolezza"),
  area("family", "Family", "Familie", "Familia", "Famille", "Famiglia"),
  area("friends", "Friends", "Freunde", "Amigos", "Amis", "Amici"),
  area("partnership", "Partnership", "Partnerschaft", "Pareja", "Couple", "Vita di coppia"),
  area("fun", "Fun", "Spaß", "Diversión", "Plaisir", "Divertimento"),
  area(
    "calmness",
    "Calm & Serenity",
    "Ruhe & Gelassenheit",
    "Calma y serenidad",
    "Calme et sérénité",
    "Calma e serenità",
  ),
  area(
    "selfCare",
    "Time for Yourself",
    "Zeit für dich",
    "Tiempo para ti",
    "Du temps pour toi",
    "Tempo per te",
  ),
  area("nutrition", "Healthy Eating", "Gesund essen", "Comer sano", "Manger sainement", "Mangiare sano"),
  area("hydration", "Water Intake", "Wasser trinken", "Beber agua", "Boire de l'eau", "Bere acqua"),
  area("exercise", "Exercise", "Sport", "Deporte", "Sport", "Sport"),
  area(
    "goingOut",
    "Going Outside",
    "Nach draußen gehen",
    "Salir al aire libre",
    "Prendre l'air",
    "Stare all'aperto",
  ),
  area("health", "Health", "Gesundheit", "Salud", "Santé", "Salute"),
  area("creativity", "Creativity", "Kreativität", "Creatividad", "Créativité", "Creatività"),
  area("finances", "Finances", "Finanzen", "Finanzas", "Finances", "Finanze"),
  area(
    "work",
    "Work & Education",
    "Arbeit & Ausbildung",
    "Trabajo y formación",
    "Travail et études",
    "Lavoro e studio",
  ),
  area(
    "thoughts",
    "Thoughts & Emotions",
    "Gedanken & Emotionen",
    "Pensamientos y emociones",
    "Pensées et émotions",
    "Pensieri ed emozioni",
  ),
  area("present", "The Present", "Die Gegenwart", "El presente", "Le présent", "Il presente"),
  area("future", "The Future", "Die Zukunft", "El futuro", "L'avenir", "Il futuro"),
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
    ...area("mind", "Mind & Soul", "Geist & Seele", "Mente y alma", "Esprit et âme", "Mente e anima"),
    categories: ["overallMood", "gratitude", "mindfulness", "calmness", "thoughts"],
  },
  {
    ...area(
      "social",
      "Social & Relationships",
      "Soziales & Beziehungen",
      "Vida social y relaciones",
      "Vie sociale et relations",
      "Vita sociale e relazioni",
    ),
    categories: ["family", "friends", "partnership", "fun"],
  },
  {
    ...area(
      "body",
      "Body & Health",
      "Körper & Gesundheit",
      "Cuerpo y salud",
      "Corps et santé",
      "Corpo e salute",
    ),
    categories: ["nutrition", "hydration", "exercise", "goingOut", "health"],
  },
  {
    ...area(
      "growth",
      "Growth & Future",
      "Wachstum & Zukunft",
      "Crecimiento y futuro",
      "Croissance et avenir",
      "Crescita e futuro",
    ),
    categories: ["selfCare", "creativity", "finances", "work", "present", "future"],
  },
];

export const areasOf = ({ categories }: AreaGroup): ReflectionCategory[] =>
  REFLECTION_CATEGORIES.filter(({ key }) => categories.includes(key));

export const labelOf = ({ labelDe, labelEn, labelEs, labelFr, labelIt }: Labels, lang: string): string =>
  pick(lang, { de: labelDe, en: labelEn, es: labelEs, fr: labelFr, it: labelIt });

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
