/*
 * Puts the profile page together from blocks whose entrance animations start one after another.
 * Entries, profile and the place setting are read here and handed down, while LevelProgressCard
 * gets no props. For the globe the entries are first converted with translated fallback texts, and
 * a click on one of them leads to its journal page.
 */
import "./profile/profile.css";
import { type ReactNode, useMemo } from "react";
import { leaveFor } from "#/frame/leaveFor";
import { useLanguage } from "#/i18n/context";
import { useEntries } from "#/journal/entries/context";
import { pick } from "#/lib/text";
import { useSetting } from "#/settings/useSetting";
import { BackButton } from "./BackButton";
import { TravelGlobe } from "./globe/TravelGlobe";
import { JournalFigures } from "./profile/JournalFigures";
import { LevelProgressCard } from "./profile/LevelProgressCard";
import { ProfileCard } from "./profile/ProfileCard";
import { globeEntries } from "./profile/profileFigures";
import { PROFILE_TEXTS } from "./profile/texts";
import { useProfile } from "./profile/useProfile";

/** Who somebody is in the journal: name, face and titles, and how far the writing has taken them. */
export function ProfilePage() {
  const { lang, t } = useLanguage();
  const { unknownPlace } = pick(lang, PROFILE_TEXTS);
  const { entries } = useEntries();
  // Decides whether the globe is rendered, and is passed on to JournalFigures too.
  const hasPlaces = useSetting("locationFeatureEnabled");
  const profile = useProfile();
  const untitled = t("journal.untitled");
  // Computed even while places are switched off, because a hook may not sit behind a condition.
  // The memo keeps the same result between renders, and TravelGlobe relies on that: its own memo
  // of the points depends on this value.
  const written = useMemo(
    () => globeEntries(entries, { untitled, unknownPlace }),
    [entries, untitled, unknownPlace],
  );

  return (
    <main className="profile-page select-none">
      <div aria-hidden="true" className="profile-ground" />
      <div className="mx-auto flex w-full max-w-3xl flex-col gap-5 px-4 pt-3.5 pb-10 md:px-8 md:pt-2 md:pb-12">
        <header className="flex items-center gap-3">
          <BackButton />
          <h1>{t("profile.title")}</h1>
        </header>
        <Rising delay={0}>
          <ProfileCard {...profile} />
        </Rising>
        <Rising delay={0.05}>
          <LevelProgressCard />
        </Rising>
        <Rising delay={0.1}>
          <JournalFigures entries={entries} hasPlaces={hasPlaces} hasHome={Boolean(profile.profile?.home)} />
        </Rising>
        {hasPlaces && (
          <Rising delay={0.12}>
            <TravelGlobe
              entries={written}
              onEntryClick={(id) => void leaveFor(`/journal/${encodeURIComponent(id)}`)}
            />
          </Rising>
        )}
      </div>
    </main>
  );
}

/**
 * The delay is in seconds: 0.05 becomes "0.05s".
 */
const Rising = ({ delay, children }: { delay: number; children: ReactNode }) => (
  <div className="profile-rise" style={{ animationDelay: `${delay}s` }}>
    {children}
  </div>
);
