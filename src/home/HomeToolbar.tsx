import { ClockWidget } from "../frame/clock/ClockWidget";

/** The bar at the top right of the home page. */
export function HomeToolbar() {
  return (
    <div className="fixed top-[calc(8px+env(safe-area-inset-top))] right-3 z-30 flex items-center gap-1 max-md:rounded-[24px] max-md:bg-bg-900/80 max-md:backdrop-blur-xl md:top-5 md:right-5">
      <ClockWidget />
    </div>
  );
}
