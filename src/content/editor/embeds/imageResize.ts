import { followPointer } from "#/lib/followPointer";

const NEAR_EDGE = 20;
const WITHOUT_SURFACE = 800;
const SMALLEST = { mouse: 100, handle: 80 };

export const resizableImage = (target: EventTarget | null): HTMLImageElement | null =>
  target instanceof HTMLImageElement && target.dataset.resizable === "true" ? target : null;

function resizer(image: HTMLImageElement, surface: HTMLElement, smallest: number) {
  const start = image.getBoundingClientRect();
  const largest = surface.clientWidth || WITHOUT_SURFACE;
  return (change: number, keepsShape: boolean) => {
    const width = Math.min(largest, Math.max(smallest, start.width + change));
    const height = keepsShape ? `${(width * Math.max(1, start.height)) / start.width}px` : "auto";
    Object.assign(image.style, { width: `${width}px`, height });
  };
}

/** A mouse pulls the picture's right edge, or its corner, which keeps the shape. False elsewhere on it. */
export function startMouseResize(event: MouseEvent, surface: HTMLElement, onEnd: () => void): boolean {
  const image = resizableImage(event.target);
  if (!image) return false;
  const { right, bottom } = image.getBoundingClientRect();
  if (event.clientX <= right - NEAR_EDGE) return false;
  const isCorner = event.clientY > bottom - NEAR_EDGE;
  event.preventDefault();
  const resize = resizer(image, surface, SMALLEST.mouse);
  const watch = new AbortController();
  const { signal } = watch;
  const move = (now: MouseEvent) => {
    const dx = now.clientX - event.clientX;
    const dy = now.clientY - event.clientY;
    resize(isCorner ? (dx + dy) / 2 : dx, isCorner);
  };
  const end = () => {
    watch.abort();
    onEnd();
  };
  document.addEventListener("mousemove", move, { signal });
  document.addEventListener("mouseup", end, { signal });
  return true;
}

/** A finger pulls the round handle at the picture's corner. */
export function startHandleResize(
  event: PointerEvent,
  image: HTMLImageElement,
  surface: HTMLElement,
  { onMove, onEnd }: { onMove: () => void; onEnd: () => void },
): void {
  event.preventDefault();
  event.stopPropagation();
  const resize = resizer(image, surface, SMALLEST.handle);
  followPointer({
    onMove: (now) => {
      resize((now.clientX - event.clientX + (now.clientY - event.clientY)) / 2, true);
      onMove();
    },
    onEnd,
  });
}
