import { useEffect } from "react";
import { useStore } from "#/lib/store";
import { useSafeTour } from "../tour/context";
import type { NotesWindow } from "./notesWindow";

/** The tour needs the list, and at one step the form. It starts only when nothing typed is in its way. */
export function useTourOnNotes(notes: NotesWindow): void {
  const { isListed } = useStore(notes.state);
  const { currentStep, offerTour, putAwayTour, askBeforeStart } = useSafeTour();
  const stepId = currentStep?.id;

  useEffect(() => {
    if (isListed) offerTour();
  }, [isListed, offerTour]);
  useEffect(() => {
    askBeforeStart(async () => {
      const mayStart = await notes.mayLeave();
      if (mayStart) notes.forgetTyped();
      return mayStart;
    });
    return putAwayTour;
  }, [notes, askBeforeStart, putAwayTour]);
  useEffect(() => {
    if (!stepId) return;
    notes.showForTour(stepId === "safe-whatsapp");
    // On a narrow window the form would hide the list, which the next steps are about.
    return () => notes.showForTour(false);
  }, [notes, stepId]);
}
