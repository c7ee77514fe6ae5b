const SOON_MS = 100;
const EVERY_MS = 5000;

function resumeDrawings(): void {
  if (document.hidden) return;
  // Avatars are paused on purpose, and keep their own time.
  for (const drawing of document.querySelectorAll<SVGSVGElement>("svg:not([data-keeps-time])")) {
    try {
      if (drawing.animationsPaused()) drawing.unpauseAnimations();
    } catch {
      // One drawing that refuses doesn't hold up the others.
    }
  }
}

/** Web views stop moving drawings in the background and forget to start them again. */
export function installSvgAnimationWatchdog(): void {
  const soon = () => setTimeout(resumeDrawings, SOON_MS);
  document.addEventListener("visibilitychange", soon);
  window.addEventListener("pageshow", soon);
  setInterval(resumeDrawings, EVERY_MS);
  setTimeout(resumeDrawings, 1000);
}
