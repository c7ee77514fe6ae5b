import type { LanguageCode } from "#/lib/text";
import { de } from "./de";
import { type AccountTexts, en } from "./en";
import { es } from "./es";
import { fr } from "./fr";
import { it } from "./it";

/** Every text of the account dialog and of what its buttons do. */
export const USER_ACCOUNT_TEXTS: Record<LanguageCode, AccountTexts> = { de, en, es, fr, it };
