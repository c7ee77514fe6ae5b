import { currentPeriodInfo } from "#/lib/dates";
import type { JournalEntry } from "../entry";
import type { SaveQueue } from "../writing/saveQueue";
import { newSheet, type Sheet, type WritingKind } from "../writing/sheet";
import {
  blankReflection,
  isFilled,
  newEntryFields,
  readReflection,
  type ReflectionContent,
  reflectionText,
  reflectionTitle,
} from "./reflectionContent";

/** A reflection while somebody writes on it. */
export interface ReflectionSheet extends Sheet<ReflectionContent> {
  /** The title's language. */
  lang: string;
}

export const createSheet = (
  given: Pick<ReflectionSheet, "fields" | "lang"> & Partial<ReflectionSheet>,
): ReflectionSheet => ({ ...newSheet(given.fields), ...given });

export const sheetOfReflection = (
  entry: JournalEntry,
  fields: ReflectionContent,
  lang: string,
): ReflectionSheet =>
  createSheet({ id: entry.id, isStored: true, fields, savedStamp: entry.updatedAt, lang });

export const isSameReflection = (a: ReflectionContent, b: ReflectionContent): boolean =>
  a === b || reflectionText(a) === reflectionText(b);

/** What the saves have to know of the weekly reflections and monthly checks. */
export const REFLECTION_KIND: WritingKind<ReflectionContent, ReflectionSheet> = {
  fileEnding: ".reflections",
  isSame: isSameReflection,
  isSameText: isSameReflection,
  isBlank: (content) => !isFilled(content),
  blankLike: (content) => blankReflection(content.__mode, { ...currentPeriodInfo(), ...content }),
  read: ({ content }) => readReflection(content),
  toStore: async ({ isStored, lang }, content) => ({
    fields: content,
    entry: {
      title: reflectionTitle(content, lang),
      content: reflectionText(content),
      ...(!isStored && newEntryFields(content)),
    },
  }),
};

export type ReflectionSaves = SaveQueue<ReflectionContent, ReflectionSheet>;
