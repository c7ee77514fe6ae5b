import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { UPDATE_TEXTS } from "./updateTexts";

export const useUpdateTexts = () => pick(useLanguage().lang, UPDATE_TEXTS);
