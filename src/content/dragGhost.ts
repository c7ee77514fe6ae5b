import "./player/dragging.css";

export interface Carried {
  name: string;
  /** The address of a picture; a recording shows its name. */
  picture?: string;
}

/** What a finger carries over the page: it follows, and takes no touches itself. */
export function createDragGhost({ name, picture }: Carried, x: number, y: number) {
  const ghost = document.createElement("div");
  ghost.className =
    "drag-gradient-active pointer-events-none fixed top-0 left-0 z-[9999] rounded-card transition-[opacity,scale] duration-150";
  if (picture) {
    const image = document.createElement("img");
    image.src = picture;
    image.alt = "";
    image.className = "size-24 rounded-card object-cover";
    ghost.append(image);
  } else {
    ghost.classList.add(
      ..."flex items-center gap-2 bg-bg-900 px-4 py-2 text-label text-text-primary".split(" "),
    );
    const note = document.createElement("span");
    note.textContent = "♪";
    const label = document.createElement("span");
    label.className = "max-w-48 truncate";
    label.textContent = name || "Audio";
    ghost.append(note, label);
  }
  document.body.append(ghost);

  const moveTo = (toX: number, toY: number) => {
    ghost.style.translate = `calc(${toX}px - 50%) calc(${toY}px - 50%)`;
  };
  moveTo(x, y);
  ghost.style.scale = "1.05";

  return {
    moveTo,
    fade: (opacity: number) => {
      ghost.style.opacity = String(opacity);
    },
    /** Shrinks away. */
    leave: (scale: number, ms: number) => {
      ghost.style.scale = String(scale);
      ghost.style.opacity = "0";
      setTimeout(() => ghost.remove(), ms);
    },
  };
}
