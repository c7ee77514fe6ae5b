import { type ReactNode, useEffect, useMemo, useState } from "react";
import { joinSessions, onSessionChange, readUserSession } from "#/account/session";
import { entriesList } from "#/journal/entries/entriesList";
import { errorName } from "#/lib/errorMessage";
import { onWindowEvent } from "#/lib/events";
import { useStore } from "#/lib/store";
import { reportNewEntry } from "../reportNewEntry";
import { createAccountInit } from "./accountInit";
import { AccountInitContext } from "./context";

/** The page draws first. */
const FIRST_RUN_MS = 500;

const join = () =>
  joinSessions().catch((error: unknown) => console.error("[AccountInit] Error:", errorName(error)));

export function AccountInitProvider({ children }: { children: ReactNode }) {
  const [{ store, refresh }] = useState(createAccountInit);
  const state = useStore(store);
  useEffect(() => entriesList.hearWritten("account", reportNewEntry), []);
  useEffect(() => {
    // A lock took the page's record of the session: whatever opens next needs it back.
    const joined = join();
    const timer = setTimeout(() => void joined.then(refresh), FIRST_RUN_MS);
    const stopHearingLogins = onWindowEvent("quillaby-user-login", () => {
      console.info("[AccountInit] Login detected, fetching init data...");
      void refresh();
    });
    // Another window that locks takes the record for itself only: this one is open, and stays signed in.
    const stopHearingWindows = onSessionChange((byOtherWindow) => {
      if (byOtherWindow && !readUserSession()) void join();
    });
    const onFocus = () => {
      if (!store.get().data) return;
      console.info("[AccountInit] Window focused, refreshing...");
      void refresh();
    };
    window.addEventListener("focus", onFocus);
    return () => {
      clearTimeout(timer);
      stopHearingWindows();
      stopHearingLogins();
      window.removeEventListener("focus", onFocus);
    };
  }, [store, refresh]);
  const value = useMemo(() => ({ ...state, refresh }), [state, refresh]);
  return <AccountInitContext value={value}>{children}</AccountInitContext>;
}
