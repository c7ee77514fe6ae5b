import { type ComponentType, type ReactNode, useEffect, useLayoutEffect, useState } from "react";
import { useInRouterContext, useLocation } from "react-router";
import { ErrorBoundary } from "#/ui/ErrorBoundary";
import { Quiet } from "#/ui/Quiet";
import { letWritingPageSave } from "./letPageSave";
import { ViewFailure } from "./ViewFailure";

interface LateViewOptions {
  /** Stands there until the script has come; else the quiet outline of a page. */
  waiting?: ReactNode;
  /** Stands there when it can't be had; a function gets the way to try again. */
  failed?: ReactNode | ((retry: () => void) => ReactNode);
}

/**
 * A view whose script comes when it is first shown, or when `load` fetches it ahead. It keeps waiting, failure
 * and "Try again" to itself, so that everything around it stays: for pages, dialogs and games.
 */
export function lateView<Props extends object>(
  importView: () => Promise<ComponentType<Props>>,
  { waiting = <Quiet />, failed = (retry) => <ViewFailure onRetry={retry} /> }: LateViewOptions = {},
) {
  let loaded: ComponentType<Props> | undefined;
  const load = async () => {
    loaded ??= await importView();
  };

  function View(props: Props) {
    const [state, setState] = useState<"waiting" | "tryingAgain" | "failed" | "ready">(
      loaded ? "ready" : "waiting",
    );
    useEffect(() => {
      if (state !== "waiting" && state !== "tryingAgain") return;
      load().then(
        () => setState("ready"),
        (error: unknown) => {
          console.error("A view couldn't be fetched:", error);
          setState("failed");
          void beginAnew(state === "tryingAgain");
        },
      );
    }, [state]);

    const hasAddress = useInRouterContext();
    const failure = (retry: () => void) => (
      <>
        {hasAddress && <RetryElsewhere onRetry={retry} />}
        {typeof failed === "function" ? failed(retry) : failed}
      </>
    );
    if (state === "failed") return failure(() => setState("tryingAgain"));
    if (!loaded) return waiting;
    const Loaded = loaded;
    return (
      <ErrorBoundary fallback={failure}>
        <Loaded {...props} />
      </ErrorBoundary>
    );
  }
  return Object.assign(View, { load });
}

/** One entry that can't be drawn is no reason to withhold the next. Only a failure listens for the address. */
function RetryElsewhere({ onRetry }: { onRetry: () => void }) {
  const location = useLocation();
  const [failedAt] = useState(location);
  useLayoutEffect(() => {
    if (location !== failedAt) onRetry();
  }, [location, failedAt, onRetry]);
  return null;
}

const ANEW_KEY = "quillaby_loaded_anew_for";

/**
 * After a new build the files of the old one are gone, and some browsers remember a failed script for good: only
 * a page that is loaded anew gets on. Once for each build, after everything written is saved, and never while
 * the server can't be reached.
 */
async function beginAnew(hasFailedTwice: boolean): Promise<void> {
  const script = document.querySelector('script[type="module"][src]')?.getAttribute("src");
  if (!script || sessionStorage.getItem(ANEW_KEY) === script) return;
  try {
    const answer = await fetch(location.pathname, { cache: "no-store" });
    const isSameBuild = (await answer.text()).includes(script);
    if (!answer.ok || (isSameBuild && !hasFailedTwice)) return;
  } catch {
    return;
  }
  sessionStorage.setItem(ANEW_KEY, script);
  await letWritingPageSave();
  location.reload();
}
