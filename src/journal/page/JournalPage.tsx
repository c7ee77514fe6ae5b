import { JournalPageContext } from "./context";
import { PageDialogs } from "./dialogs/PageDialogs";
import { LoadFailure } from "./LoadFailure";
import { useJournalPageState } from "./useJournalPageState";
import { JournalPageView } from "./views/JournalPageView";

/** The page of the routes "/journal" and "/journal/:id". */
export function JournalPage() {
  const page = useJournalPageState();
  return (
    <JournalPageContext value={page}>
      {page.loadState === "failed" ? <LoadFailure onRetry={page.reload} /> : <JournalPageView />}
      <PageDialogs />
    </JournalPageContext>
  );
}
