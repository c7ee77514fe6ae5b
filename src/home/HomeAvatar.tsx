import { useMemo, useState } from "react";
import { wearsDrawnAvatar } from "#/avatar/drawnAvatar";
import { LateAvatar } from "#/avatar/widget/LateAvatar";
import { newestEntryMood } from "#/avatar/widget/newestEntryMood";
import { hasDrawnAvatar, useAvatarNews } from "#/avatar/widget/storedAvatar";
import { leaveFor } from "#/frame/leaveFor";
import { useLanguage } from "#/i18n/context";
import type { JournalEntry } from "#/journal/entry";
import { pick } from "#/lib/text";

const TEXTS = {
  de: "Zum Profil",
  en: "Go to your profile",
  es: "Ir a tu perfil",
  fr: "Voir ton profil",
  it: "Vai al tuo profilo",
};

export function useHasDrawnAvatar(): boolean {
  // Its place is kept from the beginning: coming late it would push the rest down.
  const [isDrawn, setDrawn] = useState(wearsDrawnAvatar);
  useAvatarNews(() => {
    hasDrawnAvatar().then(setDrawn, () => setDrawn(false));
  });
  return isDrawn;
}

/** The drawn avatar, with the face of the newest entry's mood if it follows the moods. */
export function HomeAvatar({ entries }: { entries: readonly JournalEntry[] }) {
  const label = pick(useLanguage().lang, TEXTS);
  const mood = useMemo(() => newestEntryMood(entries), [entries]);
  return (
    <div className="size-30 shrink-0 transition-transform duration-200 hover:scale-105">
      <LateAvatar size={120} label={label} moodOverride={mood} onClick={() => void leaveFor("/profile")} />
    </div>
  );
}
