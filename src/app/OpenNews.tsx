import { createContext, type ReactNode, use, useEffect, useState } from "react";
import { lateView } from "#/frame/lateView";
import { useHeldTurns } from "#/frame/turns/useTurn";
import { ViewFailure } from "#/frame/ViewFailure";
import { useStore } from "#/lib/store";
import { Dialog } from "#/ui/Dialog";
import { LAYERS } from "#/ui/layers";
import type { JournalStore } from "./journalState";

interface NewsProps {
  isOpen: boolean;
  onClose: () => void;
}

const NewsContext = createContext<NewsProps>({ isOpen: false, onClose: () => undefined });

/** Stands in a dialog's place, and can be closed like it. */
function NewsFailure({ onRetry }: { onRetry: () => void }) {
  const { isOpen, onClose } = use(NewsContext);
  if (!isOpen) return null;
  return (
    <Dialog label="Quillaby" layer={LAYERS.overPrompt} onClose={onClose}>
      <ViewFailure onRetry={onRetry} />
    </Dialog>
  );
}
const options = { waiting: null, failed: (retry: () => void) => <NewsFailure onRetry={retry} /> };

const WhatsNewModal = lateView(
  async () => (await import("#/updates/news/WhatsNewModal")).WhatsNewModal,
  options,
);
const KnownIssuesModal = lateView(
  async () => (await import("#/updates/news/KnownIssuesModal")).KnownIssuesModal,
  options,
);

/** Fetches the version's news during the greeting, so that they follow it at once. */
export function useNewsAhead(journal: JournalStore): void {
  const { showSplash, showChangelog } = useStore(journal);
  const isNext = showSplash && showChangelog;
  useEffect(() => {
    if (isNext) void WhatsNewModal.load().catch(() => undefined);
  }, [isNext]);
}

/** What changed with the versions, and what is known not to work. Both load when they are first opened. */
export function OpenNews({ journal }: { journal: JournalStore }) {
  const { showChangelog, showKnownIssues } = useStore(journal);
  // Also while their script is still on its way.
  useHeldTurns("news", showChangelog || showKnownIssues);
  return (
    <>
      <FromFirstOpening isOpen={showChangelog} onClose={() => journal.set({ showChangelog: false })}>
        {(props) => <WhatsNewModal {...props} />}
      </FromFirstOpening>
      <FromFirstOpening isOpen={showKnownIssues} onClose={() => journal.set({ showKnownIssues: false })}>
        {(props) => <KnownIssuesModal {...props} />}
      </FromFirstOpening>
    </>
  );
}

/** Keeps what was opened once, so that it remembers what it has loaded. */
function FromFirstOpening({ children, ...props }: NewsProps & { children: (props: NewsProps) => ReactNode }) {
  const [wasOpened, setOpened] = useState(false);
  if (props.isOpen && !wasOpened) setOpened(true);
  return wasOpened && <NewsContext value={props}>{children(props)}</NewsContext>;
}
