import { api } from "#/bridge/api";
import { wireSaves } from "../writing/wireSaves";
import { createEntryKind } from "./state/entryKind";

/** The entries of this window that are being written. */
export const entrySaves = wireSaves(createEntryKind(() => api().settings.get()));
