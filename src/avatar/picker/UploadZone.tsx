import { ImageUp } from "lucide-react";
import { useState } from "react";
import { classNames } from "#/ui/classNames";
import type { PickerTexts } from "./texts";

/** Takes a picture that is dropped here, or chosen after a press anywhere in the box. */
export function UploadZone({ texts, onFile }: { texts: PickerTexts; onFile: (file: File) => void }) {
  const [isDragOver, setDragOver] = useState(false);
  const takeFirst = (files: FileList | null) => {
    const file = files?.[0];
    if (file) onFile(file);
  };
  return (
    <div
      data-allows-drop="true"
      className={classNames(
        "relative grid justify-items-center gap-1 rounded-control border-2 border-dashed p-6 text-center transition-colors has-focus-visible:outline-2 has-focus-visible:outline-accent-text",
        isDragOver ? "border-accent bg-accent-muted" : "border-line hover:border-accent",
      )}
      onDragOver={(event) => {
        event.preventDefault();
        setDragOver(true);
      }}
      onDragLeave={() => setDragOver(false)}
      onDrop={(event) => {
        event.preventDefault();
        setDragOver(false);
        takeFirst(event.dataTransfer.files);
      }}
    >
      <ImageUp aria-hidden="true" className="mb-1 size-8 text-text-tertiary" />
      <p className="font-semibold">{texts.drop}</p>
      <p className="text-small text-text-secondary">{texts.limits}</p>
      <input
        id="avatar-upload"
        type="file"
        accept="image/*"
        aria-label={texts.upload}
        className="absolute inset-0 cursor-pointer opacity-0 file:cursor-pointer"
        onChange={({ target }) => {
          takeFirst(target.files);
          // The same file again is a new choice.
          target.value = "";
        }}
      />
    </div>
  );
}
