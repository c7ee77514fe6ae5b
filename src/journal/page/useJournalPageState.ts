import { useEffect, useLayoutEffect, useMemo, useState, useSyncExternalStore } from "react";
import { useLocation, useNavigate, useParams, useSearchParams } from "react-router";
import { api } from "#/bridge/api";
import { useAudioPlayback } from "#/content/player/context";
import { useConfirm } from "#/frame/confirm/context";
import { historyStep, isHere, noteInStep, replaceAddress } from "#/frame/historyStep";
import { useLanguage } from "#/i18n/context";
import { sendWindowEvent, useWindowEvent } from "#/lib/events";
import { useInterval } from "#/lib/useInterval";
import { useLatest } from "#/lib/useLatest";
import { updateSettings } from "#/settings/updateSettings";
import { useEntries } from "../entries/context";
import { entriesList } from "../entries/entriesList";
import { caretPlaceIn, lastCaret } from "./caretPlace";
import { entrySaves } from "./wiredSaves";
import { createJournalPage } from "./state/journalPage";
import type { PageWorld } from "./state/world";
import type { JournalPageValue } from "./types";
import { useLeavingGuards } from "./useLeavingGuards";
import { useFirstReflectionWelcome } from "./useFirstReflectionWelcome";

const CLOCK_MS = 5000;

/** What somebody wrote on when the journal was locked. */
const interrupted: PageWorld["interrupted"] = {};

/** Connects the page's state with the address, the list and the application around it. */
export function useJournalPageState(): JournalPageValue {
  const { id } = useParams();
  const [query] = useSearchParams();
  const location = useLocation();
  const { entries } = useEntries();
  const latest = useLatest({
    location,
    navigate: useNavigate(),
    confirm: useConfirm(),
    player: useAudioPlayback(),
    lang: useLanguage().lang,
  });

  const [page] = useState(() =>
    createJournalPage({
      entries: entriesList,
      saves: entrySaves,
      readSettings: () => api().settings.get(),
      updateSettings,
      go: (path, options) => void latest.current.navigate(path, options),
      replaceAddress: (path) => replaceAddress(latest.current, path),
      markAddress: (begunId) => {
        if (isHere(latest.current.location)) noteInStep({ begunId });
      },
      alert: (text) => window.alert(text),
      insist: (text) => window.confirm(text),
      language: () => latest.current.lang,
      confirm: (options) => latest.current.confirm(options),
      findCaret: (evenLeft) => (evenLeft ? lastCaret() : caretPlaceIn(document.activeElement)),
      // The router's own answer is a step behind: the first save may just have changed the address.
      isAddressOf: (entryId) =>
        historyStep().begunId === entryId ||
        window.location.hash.split("?")[0] === `#/journal/${encodeURIComponent(entryId)}`,
      interrupted,
      stopPlayer: () => {
        if (latest.current.player?.isPlaying) latest.current.player.stop();
      },
    }),
  );
  const state = useSyncExternalStore(page.subscribe, page.getState);

  const edit = query.get("edit") === "1";
  useLayoutEffect(() => {
    const { selectedDate } = (location.state ?? {}) as { selectedDate?: string };
    const { begunId } = historyStep();
    page.turnTo({ step: location, path: location.pathname, entryId: id, selectedDate, edit, begunId });
  }, [page, location, id, edit]);
  // No layout effect: React ends those also while it merely hides the page to wait for some part of it.
  useEffect(() => () => page.close(), [page]);

  useEffect(() => entriesList.subscribe(page.followList), [page]);
  useInterval(page.followClock, CLOCK_MS);
  useWindowEvent("settings:updated", page.updateSettings);
  useLeavingGuards(page);
  useFirstReflectionWelcome(page, id);

  const { entryId, isLocked } = state;
  useEffect(() => {
    if (entryId !== undefined) sendWindowEvent("entryLockStateChange", { entryId, isLocked });
  }, [entryId, isLocked]);

  const allTags = useMemo(() => [...new Set(entries.flatMap(({ tags = [] }) => tags))].sort(), [entries]);
  return useMemo(() => ({ ...state, allTags }), [state, allTags]);
}
