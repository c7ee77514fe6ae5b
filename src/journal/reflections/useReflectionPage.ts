import { useEffect, useLayoutEffect, useMemo, useState, useSyncExternalStore } from "react";
import { useLocation, useNavigate, useParams } from "react-router";
import { useConfirm } from "#/frame/confirm/context";
import { historyStep, replaceAddress } from "#/frame/historyStep";
import { useHeldBackLinks } from "#/frame/useHeldBackLinks";
import { useLanguage } from "#/i18n/context";
import { useWindowEvent } from "#/lib/events";
import { useInterval } from "#/lib/useInterval";
import { useLatest } from "#/lib/useLatest";
import { entriesList } from "../entries/entriesList";
import { reportUnsaved } from "../entries/unsavedReports";
import { readAddress, withId } from "./reflectionAddress";
import {
  createReflectionPage,
  type ReflectionPageState,
  type ReflectionPageStore,
  type ReflectionPageWorld,
} from "./createReflectionPage";
import { reflectionSaves } from "./wiredSaves";
import { useCommonTexts, useMonthlyTexts } from "./texts";

const CLOCK_MS = 30_000;

const interrupted: ReflectionPageWorld["interrupted"] = {};

export interface ReflectionPageValue extends ReflectionPageState {
  page: ReflectionPageStore;
}

/** Connects the page's state with the address, the clock and the application around it. */
export function useReflectionPage(): ReflectionPageValue {
  const { id } = useParams();
  const location = useLocation();
  const latest = useLatest({
    location,
    navigate: useNavigate(),
    confirm: useConfirm(),
    lang: useLanguage().lang,
    texts: { ...useCommonTexts(), unsaved: useMonthlyTexts().unsaved },
  });

  const [page] = useState(() =>
    createReflectionPage({
      entries: entriesList,
      saves: reflectionSaves,
      reportFailure: reportUnsaved,
      language: () => latest.current.lang,
      replaceId: (entryId) => replaceAddress(latest.current, withId(latest.current.location, entryId)),
      isStillAsked: () => window.location.hash.startsWith("#/reflection"),
      interrupted,
      go: (path) => void latest.current.navigate(path),
      back: () => {
        // A journal that was opened on this page has nothing behind it.
        void ((historyStep().idx ?? 0) > 0 ? latest.current.navigate(-1) : latest.current.navigate("/"));
      },
      confirmSave: () => {
        const { unsavedTitle, unsaved, save, discard } = latest.current.texts;
        return new Promise((answer) => {
          const asked = latest.current.confirm({
            title: unsavedTitle,
            message: unsaved,
            confirmText: save,
            cancelText: discard,
            onPutAway: () => answer("stay"),
          });
          void asked.then((isToSave) => answer(isToSave ? "save" : "discard"));
        });
      },
    }),
  );
  const state = useSyncExternalStore(page.subscribe, page.getState);

  useLayoutEffect(() => page.turnTo(readAddress(location, id)), [page, location, id]);
  // No layout effect: React ends those also while it merely hides the page to wait for some part of it.
  useEffect(() => () => page.close(), [page]);

  useInterval(page.followClock, CLOCK_MS);
  useHeldBackLinks(page.hasUnsavedInput, (path) => void page.leave(path));
  useWindowEvent("beforeAutoLogout", ({ resolve }) => {
    page
      .keepAll()
      .catch((error: unknown) => console.error("Failed to save before auto-logout:", error))
      .finally(resolve);
  });

  return useMemo(() => ({ ...state, page }), [state, page]);
}
