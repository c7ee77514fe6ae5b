/** An attachment that was carried from the attachments bar into the text. */
export interface MediaInsertDetail {
  kind: "image" | "audio";
  /** A picture's data address, or a recording's media path. */
  src: string;
  name: string;
  clientX: number;
  clientY: number;
}

export const MEDIA_INSERT = "quillaby:media-insert";

export function sendMediaInsert(surface: Element, detail: MediaInsertDetail): void {
  surface.dispatchEvent(new CustomEvent(MEDIA_INSERT, { detail }));
}
