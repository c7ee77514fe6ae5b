import {
  Bold,
  Code,
  Highlighter,
  Image,
  Italic,
  List,
  ListOrdered,
  type LucideIcon,
  Minus,
  Quote,
  RemoveFormatting,
  SquareCode,
} from "lucide-react";
import { Fragment, memo } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { formatBlock, insertCodeBlock, insertList, insertRule } from "./text/blocks";
import { highlight, removeFormat, toggleBold, toggleItalic } from "./text/styles";
import { ToolbarButton } from "./ToolbarButton";
import { TOOLBAR_NAME, TOOLBAR_TITLES } from "./toolbarTitles";

interface Tool {
  name: keyof typeof TOOLBAR_TITLES.de;
  face: LucideIcon | string;
  run: (surface: HTMLElement) => void;
}

const tool = (name: Tool["name"], face: Tool["face"], run: Tool["run"]): Tool => ({ name, face, run });

const GROUPS: Tool[][] = [
  [tool("font", "Aa", (surface) => formatBlock(surface, "p")), tool("clear", RemoveFormatting, removeFormat)],
  [
    tool("codeField", Code, (surface) => formatBlock(surface, "pre")),
    tool("quote", Quote, (surface) => formatBlock(surface, "blockquote")),
    tool("codeBlock", SquareCode, insertCodeBlock),
    tool("rule", Minus, insertRule),
  ],
  [
    tool("list", List, (surface) => insertList(surface, false)),
    tool("numberedList", ListOrdered, (surface) => insertList(surface, true)),
  ],
  [
    tool("heading1", "H1", (surface) => formatBlock(surface, "h1")),
    tool("heading2", "H2", (surface) => formatBlock(surface, "h2")),
    tool("heading3", "H3", (surface) => formatBlock(surface, "h3")),
  ],
  [
    tool("bold", Bold, toggleBold),
    tool("italic", Italic, toggleItalic),
    tool("highlight", Highlighter, highlight),
  ],
];

interface EditorToolbarProps {
  /** Changes the text and tells of it. */
  onCommand: (run: (surface: HTMLElement) => void) => void;
  /** Without it no picture can be put into the text. */
  onImage?: () => void;
}

/** Kept as it is while somebody types. */
export const EditorToolbar = memo(function EditorToolbar({ onCommand, onImage }: EditorToolbarProps) {
  const { lang } = useLanguage();
  const titles = pick(lang, TOOLBAR_TITLES);
  return (
    <div
      role="toolbar"
      aria-label={pick(lang, TOOLBAR_NAME)}
      // Soft where the row goes on; at its end only the empty margin fades.
      className="flex items-center overflow-x-auto mask-[linear-gradient(to_left,transparent,black_20px)] pr-5 [scrollbar-width:none]"
    >
      {GROUPS.map((tools, group) => (
        <Fragment key={tools[0]?.name}>
          {group > 0 && <Divider />}
          {tools.map(({ name, face: Face, run }) => (
            <ToolbarButton key={name} title={titles[name]} onClick={() => onCommand(run)}>
              {typeof Face === "string" ? Face : <Face className="size-4.5" aria-hidden />}
            </ToolbarButton>
          ))}
        </Fragment>
      ))}
      {onImage && (
        <>
          <Divider />
          <ToolbarButton title={titles.picture} onClick={onImage}>
            <Image className="size-4.5" aria-hidden />
          </ToolbarButton>
        </>
      )}
    </div>
  );
});

const Divider = () => <span className="mx-1 h-5 w-px shrink-0 bg-line" />;
