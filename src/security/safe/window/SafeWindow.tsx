import { leaveFor } from "#/frame/leaveFor";
import { isPhone } from "#/lib/isPhone";
import { ErrorBoundary } from "#/ui/ErrorBoundary";
import { SafeTourOverlay } from "../tour/SafeTourOverlay";
import { SafeTourProvider } from "../tour/SafeTourProvider";
import { SafeTourWelcomeCard } from "../tour/SafeTourWelcomeCard";
import { SafeNotesPopup } from "./SafeNotesPopup";

/** A desktop host gives the Safe a window of its own; everywhere else it has taken the journal's place. */
function leaveSafe(): void {
  // The way back from there doesn't lead into the Safe again.
  if (isPhone()) void leaveFor("/", { replace: true });
  else window.close();
}

export function SafeWindow() {
  return (
    <ErrorBoundary>
      <SafeTourProvider>
        <SafeTourWelcomeCard />
        <SafeTourOverlay />
        <SafeNotesPopup onClose={leaveSafe} />
      </SafeTourProvider>
    </ErrorBoundary>
  );
}
