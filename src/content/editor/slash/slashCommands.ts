import type { Translate } from "#/i18n/texts";
import { EDITOR_BLOCK_ICONS } from "./blockIcons";
import { formatBlock, insertList, insertRule } from "../text/blocks";

export type SlashCommandId = keyof typeof EDITOR_BLOCK_ICONS;
export type SlashCategory = "recommended" | "basic" | "media";

export interface SlashCommand {
  id: SlashCommandId;
  icon: (typeof EDITOR_BLOCK_ICONS)[SlashCommandId];
  label: string;
  description: string;
  /** Lower case, German and English. */
  keywords: readonly string[];
  category: SlashCategory;
  action: (surface: HTMLElement) => void;
}

const KEYWORDS: Record<SlashCommandId, string> = {
  help: "help hilfe info support",
  heading1: "heading überschrift h1 title titel",
  heading2: "heading überschrift h2 subtitle",
  heading3: "heading überschrift h3",
  text: "text paragraph absatz",
  quote: "quote zitat blockquote",
  list: "list liste bullet aufzählung",
  divider: "divider trennlinie line hr horizontal",
  image: "bild foto image photo picture upload",
  audio: "audio aufnahme record mikrofon microphone voice stimme",
};

const CATEGORIES: Partial<Record<SlashCommandId, SlashCategory>> = {
  help: "recommended",
  image: "media",
  audio: "media",
};

/** What only the editor itself can do. */
export interface SlashActions {
  chooseImage: () => void;
  startRecording: () => void;
}

/** All commands, in the order in which the menu shows them. */
export function createSlashCommands(
  t: Translate,
  { chooseImage, startRecording }: SlashActions,
): SlashCommand[] {
  const actions: Record<SlashCommandId, SlashCommand["action"]> = {
    // The menu is the help: it lists what there is.
    help: () => undefined,
    heading1: (surface) => formatBlock(surface, "h1"),
    heading2: (surface) => formatBlock(surface, "h2"),
    heading3: (surface) => formatBlock(surface, "h3"),
    text: (surface) => formatBlock(surface, "p"),
    quote: (surface) => formatBlock(surface, "blockquote"),
    list: (surface) => insertList(surface, false),
    divider: insertRule,
    image: chooseImage,
    audio: startRecording,
  };
  return (Object.keys(KEYWORDS) as SlashCommandId[]).map((id) => ({
    id,
    icon: EDITOR_BLOCK_ICONS[id],
    label: t(`slashCommand.${id}`),
    description: t(`slashCommand.${id}Desc`),
    keywords: KEYWORDS[id].split(" "),
    category: CATEGORIES[id] ?? "basic",
    action: actions[id],
  }));
}

export function findSlashCommands(commands: readonly SlashCommand[], filter: string): SlashCommand[] {
  const wanted = filter.toLowerCase();
  return commands.filter(({ label, keywords }) =>
    [label.toLowerCase(), ...keywords].some((text) => text.includes(wanted)),
  );
}
