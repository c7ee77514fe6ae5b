import { useEffect, useState } from "react";
import { UserAccountModal } from "#/account/page/UserAccountModal";
import { isPhone } from "#/lib/isPhone";
import { noteText, readStoredText } from "#/lib/storage";
import type { LanguageCode } from "#/lib/text";
import { betaTracking } from "#/lib/usageFlags";
import { SwitchRow } from "#/ui/SwitchRow";
import { DebugOptions } from "./debug/DebugOptions";
import { CompactViewIcon } from "../icons";
import { AccountButton, KestruneButton } from "./AccountButtons";
import { BetaWelcome } from "./BetaWelcome";
import { SETTINGS_CATEGORIES } from "./categories";
import { SettingsPageContext, useSettingsPage } from "./context";
import { PageDialogs } from "./dialogs/PageDialogs";
import { PageMessages } from "./PageMessages";
import { tellUpdater } from "./prereleaseUpdates";
import { LabelledRow, Select } from "./rows";
import { SectionDialog } from "./SectionDialog";
import { SectionList } from "./SectionList";
import { TileGrid } from "./TileGrid";
import { useICloud } from "./useICloud";
import { useSectionLink } from "./useSectionLink";
import { useSettingsPageState } from "./useSettingsPageState";

const COMPACT_KEY = "quillaby_settings_compact_view";

/** Every wish of a person about their journal: as tiles or as one long list, on the phone always the list. */
export function SettingsPage() {
  const { value, messages, openId, dialog } = useSettingsPageState();
  const [isCompact, setCompact] = useState(
    () => !isPhone() && (readStoredText(COMPACT_KEY) ?? "true") === "true",
  );
  useSectionLink(isCompact, value.openCategory);
  useEffect(() => {
    betaTracking.visitedSettings();
    void tellUpdater();
  }, []);
  const toggleCompactView = (next: boolean) => {
    setCompact(next);
    noteText(COMPACT_KEY, String(next));
  };

  const { texts } = value;
  const isICloudUsable = useICloud();
  const categories = SETTINGS_CATEGORIES.filter(({ id }) => id !== "icloud" || isICloudUsable);
  return (
    <SettingsPageContext value={value}>
      <main className="mx-auto flex w-full max-w-5xl flex-col gap-6 px-4 pb-10 select-none md:px-8 md:pt-2 md:pb-12 **:[input,textarea]:select-text">
        <header className="flex min-h-11 flex-wrap items-center justify-between gap-3">
          <h1>{texts.title}</h1>
          <AccountButton />
        </header>
        <KestruneButton />
        <div className="card divide-y divide-line px-5 *:py-4">
          <LanguageRow />
          {!isPhone() && (
            <SwitchRow
              icon={<CompactViewIcon className="size-6 shrink-0 text-accent-text" />}
              name={texts.compactView.title}
              hint={texts.compactView.desc}
              checked={isCompact}
              onChange={toggleCompactView}
            />
          )}
        </div>
        {isCompact ? <TileGrid categories={categories} /> : <SectionList categories={categories} />}
        <DebugOptions />
      </main>
      {openId && <SectionDialog id={openId} />}
      {dialog && <PageDialogs dialog={dialog} />}
      <UserAccountModal isOpen={dialog?.kind === "account"} onClose={() => value.openDialog(null)} />
      <BetaWelcome isCompact={isCompact} />
      <PageMessages messages={messages} />
    </SettingsPageContext>
  );
}

function LanguageRow() {
  const { texts, settings, saveSettingsPatch } = useSettingsPage();
  const { languageLabel, languageOptions } = texts.general;
  const change = async (language: string) => {
    if (await saveSettingsPatch({ language })) betaTracking.changedLanguage();
  };
  return (
    <LabelledRow name={languageLabel}>
      <Select
        label={languageLabel}
        value={settings.language}
        options={Object.entries(languageOptions) as [LanguageCode, string][]}
        onChange={(language) => void change(language)}
      />
    </LabelledRow>
  );
}
