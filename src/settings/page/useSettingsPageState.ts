import { useCallback, useEffect, useMemo, useState } from "react";
import { api } from "#/bridge/api";
import { holdWindow } from "#/frame/holdWindow";
import { useLanguage } from "#/i18n/context";
import { isSupportedLanguage } from "#/i18n/translate";
import { useWindowEvent } from "#/lib/events";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { useLatest } from "#/lib/useLatest";
import { NOT_SAVED } from "../notSaved";
import { SETTINGS_TEXTS } from "../texts/settingsTexts";
import type { CategoryId, PageDialog, SettingsPageValue, StorageStats } from "./context";
import { createPageSettings, shownQuotes, shownSettings } from "./pageSettings";
import { PAGE_TEXTS } from "./pageTexts";
import { usePageMessages } from "./PageMessages";

/** The settings record as the page shows it; what is still being edited is stored when the page is left. */
function usePageSettings(onNotSaved: () => void) {
  const { lang, setLang } = useLanguage();
  const latest = useLatest({ lang, setLang, onNotSaved });
  const [page] = useState(() =>
    createPageSettings({
      shownLanguage: () => latest.current.lang,
      showLanguage: (language) => latest.current.setLang(language),
      onNotSaved: () => latest.current.onNotSaved(),
    }),
  );
  useEffect(() => {
    void page.load();
    const onVisibility = () => {
      // A page that is hidden may never be seen again.
      void (document.hidden ? page.finishSaving() : page.load());
    };
    // A page that is closed has no time left to store anything.
    const letGo = holdWindow(page.isUnfinished, page.finishSaving);
    document.addEventListener("visibilitychange", onVisibility);
    return () => {
      document.removeEventListener("visibilitychange", onVisibility);
      letGo();
      page.leave();
      void page.finishSaving();
    };
  }, [page]);
  useWindowEvent("settings:updated", page.follow);
  useWindowEvent("hardReset", page.forgetEdits);
  useWindowEvent("beforeAutoLogout", ({ resolve }) => {
    void page.finishSaving().then(resolve);
  });
  return page;
}

/** Which locks there are. While nobody has answered, a password is taken for given. */
function useLocks() {
  const [locks, setLocks] = useState({ hasPassword: true, hasPatternLock: false });
  const read = useCallback(async () => {
    try {
      const { security } = api();
      const [hasPassword, hasPatternLock] = [await security.hasPassword(), await security.hasPatternLock()];
      setLocks({ hasPassword, hasPatternLock });
    } catch (error) {
      console.error("The locks can't be read:", error);
    }
  }, []);
  useEffect(() => {
    const ask = () => void read();
    ask();
    // Another window may change them.
    window.addEventListener("storage", ask);
    return () => window.removeEventListener("storage", ask);
  }, [read]);
  return { ...locks, refreshLocks: read };
}

function useAppFigures() {
  const [version, setVersion] = useState("");
  const [stats, setStats] = useState<StorageStats | null>(null);
  const readStats = useCallback(async () => {
    const answer = await api().files.stats!();
    if (!answer?.ok) return;
    setStats({
      dbSizeBytes: Number(answer.dbSizeBytes) || 0,
      mediaFileCount: Number(answer.mediaFileCount) || 0,
      mediaSizeBytes: Number(answer.mediaSizeBytes) || 0,
    });
  }, []);
  useEffect(() => {
    const read = async () => {
      setVersion((await api().app.getVersion()) || "");
      await readStats();
    };
    // A phone has no figures.
    read().catch(() => undefined);
  }, [readStats]);
  const refreshStorageStats = useCallback(async () => {
    try {
      await readStats();
    } catch (error) {
      console.error("Failed to refresh stats", error);
      throw error;
    }
  }, [readStats]);
  return { version, stats, refreshStorageStats };
}

/** All that the open settings page holds; it goes when the page is left. */
export function useSettingsPageState() {
  const { lang } = useLanguage();
  const { messages, showPageMessage } = usePageMessages();
  const sayNotSaved = () => showPageMessage(pick(lang, NOT_SAVED), "error");
  const page = usePageSettings(sayNotSaved);
  const state = useStore(page.state);
  const locks = useLocks();
  const figures = useAppFigures();
  const [openId, openCategory] = useState<CategoryId | null>(null);
  const [dialog, openDialog] = useState<PageDialog | null>(null);

  const settings = useMemo(() => shownSettings(state), [state]);
  const value: SettingsPageValue = {
    lang: isSupportedLanguage(lang) ? lang : "en",
    texts: pick(lang, SETTINGS_TEXTS),
    pageTexts: pick(lang, PAGE_TEXTS),
    settings,
    saveSettingsPatch: page.saveSettingsPatch,
    quotesText: shownQuotes(lang, state),
    editQuotes: page.editQuotes,
    saveQuotes: page.saveQuotes,
    finishSaving: page.finishSaving,
    forgetEdits: page.forgetEdits,
    showPageMessage,
    sayNotSaved,
    openCategory,
    openDialog,
    ...locks,
    ...figures,
  };
  return { value, messages, openId, dialog };
}
