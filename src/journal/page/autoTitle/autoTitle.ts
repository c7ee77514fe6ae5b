import { localeOf, pick } from "#/lib/text";
import type { SettingsRecord } from "#/settings/record";
import { LINE_ENDS } from "../../lineEnds";

export type AutoTitleMode = NonNullable<SettingsRecord["autoTitleMode"]>;
export type TitledForm = "journal" | "quillaby";

const MAX_LENGTH = 40;

/** In this order, each over the result of the one before: "&amp;lt;" becomes "<". */
const ENTITIES: [RegExp, string][] = [
  [/&nbsp;/gi, " "],
  [/&amp;/gi, "&"],
  [/&lt;/gi, "<"],
  [/&gt;/gi, ">"],
  [/&quot;/gi, '"'],
  [/&#39;|&apos;|&#x27;/gi, "'"],
  [/&#x2F;/gi, "/"],
  [/&hellip;/gi, "…"],
  [/&mdash;/gi, "—"],
  [/&ndash;/gi, "–"],
];

export function decodeHtmlEntities(text: string): string {
  return ENTITIES.reduce((decoded, [entity, sign]) => decoded.replace(entity, sign), text)
    .replace(/&#(\d+);/g, (_, code: string) => String.fromCharCode(Number(code)))
    .replace(/&#x([\da-f]+);/gi, (_, code: string) => String.fromCharCode(Number.parseInt(code, 16)));
}

const JOURNAL = { de: "Journal", en: "Journal", es: "Diario", fr: "Journal", it: "Diario" };

/** "January 15, 2026 – Journal": the day of saving and the kind of entry. */
export function buildDateTypeTitle(entryType: TitledForm, lang: string): string {
  const date = new Date().toLocaleDateString(localeOf(lang), {
    day: "numeric",
    month: "long",
    year: "numeric",
  });
  return `${date} – ${entryType === "quillaby" ? "Quillaby" : pick(lang, JOURNAL)}`;
}

/** Where a line ends, so does its sentence. */
function firstSentence(contentHtml: string): string {
  const lines = contentHtml.replace(/\s+/g, " ").replace(LINE_ENDS, "\n");
  const text = decodeHtmlEntities(lines.replace(/<[^>]*>/g, "")).trim();
  const sentence = /^[^.!?\n]+[.!?]?/.exec(text)?.[0].trim() ?? "";
  if (sentence.length <= MAX_LENGTH) return sentence;
  const start = sentence.slice(0, MAX_LENGTH - 3);
  const lastBlank = start.lastIndexOf(" ");
  return `${lastBlank > 20 ? start.slice(0, lastBlank) : start}...`;
}

export function generateAutoTitle(
  mode: string | undefined,
  contentHtml: string,
  entryType: TitledForm,
  customText: string,
  lang: string,
): string {
  switch (mode) {
    case "first_sentence":
      return firstSentence(contentHtml) || buildDateTypeTitle(entryType, lang);
    case "custom":
      return customText || buildDateTypeTitle(entryType, lang);
    case "date_type":
      return buildDateTypeTitle(entryType, lang);
    default:
      return "";
  }
}
