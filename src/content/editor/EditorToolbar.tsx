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
import {
  formatBlock,
  highlight,
  insertCodeBlock,
  insertList,
  insertRule,
  removeFormat,
  toggleBold,
  toggleItalic,
} from "./format";
import { ToolbarButton } from "./ToolbarButton";

interface Tool {
  title: string;
  face: LucideIcon | string;
  run: (surface: HTMLElement) => void;
}

const tool = (title: string, face: Tool["face"], run: Tool["run"]): Tool => ({ title, face, run });

/** The titles are German in every language. */
const GROUPS: Tool[][] = [
  [
    tool("Schriftarten...", "Aa", (surface) => formatBlock(surface, "p")),
    tool("Leeren", RemoveFormatting, removeFormat),
  ],
  [
    tool("Code-Feld", Code, (surface) => formatBlock(surface, "pre")),
    tool("Zitat-Block", Quote, (surface) => formatBlock(surface, "blockquote")),
    tool("Code-Block", SquareCode, insertCodeBlock),
    tool("Regelzeile", Minus, insertRule),
  ],
  [
    tool("Liste", List, (surface) => insertList(surface, false)),
    tool("Nummerierte Liste", ListOrdered, (surface) => insertList(surface, true)),
  ],
  [
    tool("Kopfzeile 1", "H1", (surface) => formatBlock(surface, "h1")),
    tool("Kopfzeile 2", "H2", (surface) => formatBlock(surface, "h2")),
    tool("Kopfzeile 3", "H3", (surface) => formatBlock(surface, "h3")),
  ],
  [
    tool("Fett", Bold, toggleBold),
    tool("Kursiv", Italic, toggleItalic),
    tool("Highlight", Highlighter, highlight),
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
  return (
    <div
      role="toolbar"
      aria-label="Format"
      className="flex items-center overflow-x-auto [scrollbar-width:none]"
    >
      {GROUPS.map((tools, group) => (
        <Fragment key={tools[0]?.title}>
          {group > 0 && <Divider />}
          {tools.map(({ title, face: Face, run }) => (
            <ToolbarButton key={title} title={title} onClick={() => onCommand(run)}>
              {typeof Face === "string" ? Face : <Face className="size-4.5" aria-hidden />}
            </ToolbarButton>
          ))}
        </Fragment>
      ))}
      {onImage && (
        <>
          <Divider />
          <ToolbarButton title="Bild einfügen" onClick={onImage}>
            <Image className="size-4.5" aria-hidden />
          </ToolbarButton>
        </>
      )}
    </div>
  );
});

const Divider = () => <span className="mx-1 h-5 w-px shrink-0 bg-line" />;
