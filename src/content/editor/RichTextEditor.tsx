import { useLayoutEffect, useRef } from "react";
import { cleanHtml } from "#/lib/html";
import { classNames } from "#/ui/classNames";

export interface RichTextEditorProps {
  /** The entry's HTML. */
  value: string;
  /** Gets the whole HTML after each change; hand it back as `value`. */
  onChange: (html: string) => void;
  /** Names the surface, and stands in it while it is empty. */
  placeholder: string;
  className?: string;
  /** Read-only. Recordings in the text still play. */
  disabled: boolean;
  /** A press on the read-only text. */
  onLockedClick?: () => void;
  alwaysShowToolbar?: boolean;
  /** Attaches a picture; answers the address to show in the text, or nothing when that failed. */
  onImageInsert?: (file: File) => Promise<string | undefined>;
  onStartRecording?: () => void;
}

/** The writing surface of a free entry. Give it a new `key` for each entry. */
export function RichTextEditor({
  value,
  onChange,
  placeholder,
  className,
  disabled,
  onLockedClick,
}: RichTextEditorProps) {
  const surface = useRef<HTMLDivElement>(null);
  const known = useRef<string>(null);

  useLayoutEffect(() => {
    if (value === known.current || !surface.current) return;
    known.current = value;
    surface.current.innerHTML = cleanHtml(value);
  }, [value]);

  return (
    <div className={classNames("relative", className)}>
      {/* oxlint-disable-next-line jsx-a11y/click-events-have-key-events -- unlocking has a button of its own */}
      <div
        ref={surface}
        role="textbox"
        tabIndex={0}
        aria-multiline
        aria-label={placeholder}
        aria-readonly={disabled}
        contentEditable={!disabled}
        suppressContentEditableWarning
        data-placeholder={placeholder}
        className="min-h-100 outline-none"
        onInput={({ currentTarget }) => {
          known.current = currentTarget.innerHTML;
          onChange(known.current);
        }}
        onClick={() => disabled && onLockedClick?.()}
      />
    </div>
  );
}
