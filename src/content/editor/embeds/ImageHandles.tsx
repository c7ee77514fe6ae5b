import { MoveDiagonal2, X } from "lucide-react";
import { useCallback, useLayoutEffect, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { startHandleResize } from "./imageResize";
import { RoundHandle } from "./RoundHandle";

const RESIZE = {
  de: "Größe ändern",
  en: "Resize",
  es: "Cambiar tamaño",
  fr: "Redimensionner",
  it: "Ridimensiona",
};

interface ImageHandlesProps {
  image: HTMLImageElement;
  surface: HTMLElement;
  /** The editor's outer box, in which the handles stand. */
  box: HTMLElement;
  onResized: () => void;
  onDelete: () => void;
}

/** What a finger needs on a selected picture: a corner to pull, and a way to take it out. */
export function ImageHandles({ image, surface, box, onResized, onDelete }: ImageHandlesProps) {
  const { lang, t } = useLanguage();
  const [edges, setEdges] = useState({ right: 0, bottom: 0, top: 0 });

  const measure = useCallback(() => {
    const frame = box.getBoundingClientRect();
    const { right, bottom, top } = image.getBoundingClientRect();
    setEdges({ right: right - frame.left, bottom: bottom - frame.top, top: top - frame.top });
  }, [image, box]);
  useLayoutEffect(() => {
    measure();
    const watch = new AbortController();
    const { signal } = watch;
    addEventListener("scroll", measure, { capture: true, passive: true, signal });
    visualViewport?.addEventListener("resize", measure, { signal });
    const growth = new ResizeObserver(measure);
    growth.observe(surface);
    return () => {
      watch.abort();
      growth.disconnect();
    };
  }, [measure, surface]);

  return (
    <>
      <RoundHandle
        at={{ x: edges.right, y: edges.bottom }}
        aria-label={pick(lang, RESIZE)}
        className="touch-none border-2 border-white bg-primary-500"
        onPointerDown={({ nativeEvent }) =>
          startHandleResize(nativeEvent, image, surface, { onMove: measure, onEnd: onResized })
        }
        // Else the picture would be let go, and could be pulled only once.
        onClick={(event) => event.stopPropagation()}
      >
        <MoveDiagonal2 className="size-4" aria-hidden />
      </RoundHandle>
      <RoundHandle
        at={{ x: edges.right, y: edges.top }}
        aria-label={t("journal.delete")}
        className="editor-delete-btn bg-danger-fill"
        onPointerDown={(event) => event.stopPropagation()}
        onClick={onDelete}
      >
        <X className="size-4" aria-hidden />
      </RoundHandle>
    </>
  );
}
