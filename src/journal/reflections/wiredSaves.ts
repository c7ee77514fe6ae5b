import { wireSaves } from "../writing/wireSaves";
import { REFLECTION_KIND } from "./reflectionKind";

/** The reflections of this window that are being written. */
export const reflectionSaves = wireSaves(REFLECTION_KIND);
