import { type RefObject, useCallback, useLayoutEffect, useRef } from "react";
import { cleanHtml } from "#/lib/html";
import { useLatest } from "#/lib/useLatest";
import { createHtmlReader } from "./surfaceHtml";

const SELECTED = ["ring-2", "ring-primary-500", "selected-image"];

export const markSelected = (image: Element) => image.classList.add(...SELECTED);
export const unmarkSelected = (image: Element) => image.classList.remove(...SELECTED);

function showHtml(surface: HTMLElement, html: string): void {
  surface.innerHTML = cleanHtml(html);
  for (const image of surface.querySelectorAll(".selected-image")) unmarkSelected(image);
}

/**
 * Keeps the surface in step with its owner's text. The surface is the browser's: it is written only when
 * the owner brings another text than the last one told, so that the caret stays. Answers how to tell the
 * owner what the surface holds now.
 */
export function useSurfaceText(
  surface: RefObject<HTMLElement | null>,
  value: string,
  onChange: (html: string) => void,
): () => void {
  const latest = useLatest(onChange);
  /** The owner's text, and what the browser made of it. */
  const known = useRef<{ value: string; html: string }>(null);

  const reader = useRef<ReturnType<typeof createHtmlReader>>(null);

  useLayoutEffect(() => {
    if (!surface.current) return;
    const created = createHtmlReader(surface.current);
    reader.current = created;
    return created.release;
  }, [surface]);

  useLayoutEffect(() => {
    if (!surface.current || !reader.current || value === known.current?.value) return;
    showHtml(surface.current, value);
    known.current = { value, html: reader.current.read() };
  }, [surface, value]);

  return useCallback(() => {
    const html = reader.current?.read();
    if (html === undefined || html === known.current?.html) return;
    known.current = { value: html, html };
    latest.current(html);
  }, [latest]);
}
