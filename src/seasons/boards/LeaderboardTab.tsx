import { useEffect, useState } from "react";
import { flushSync } from "react-dom";
import { useUserSession } from "#/account/session";
import { useLevel } from "#/achievements/level/context";
import { useAchievements } from "#/achievements/store/context";
import { useLanguage } from "#/i18n/context";
import { sendWindowEvent } from "#/lib/events";
import { pick } from "#/lib/text";
import { focusPage } from "#/ui/focusPage";
import { LEADERBOARD_VIEW_TEXTS } from "./boardTexts";
import { LeaderboardRegistration } from "./LeaderboardRegistration";
import { LeaderboardView, Loading } from "./LeaderboardView";
import { isOnBoard } from "./ownPlace";

/** The boards for who stands on them, and the way there for everybody else. */
export function LeaderboardTab() {
  const { lang } = useLanguage();
  const { currentLevel, totalXP } = useLevel();
  const { totalPoints } = useAchievements().stats;
  const accountId = useUserSession().user?.id;
  const [isRegistered, setRegistered] = useState<boolean>();

  useEffect(() => {
    let isLate = false;
    void isOnBoard().then((answer) => {
      if (!isLate) setRegistered(answer);
    });
    return () => {
      isLate = true;
    };
  }, [accountId]);

  const change = async (isNowRegistered: boolean) => {
    // The device notes its new place before the lists ask for it.
    if (isNowRegistered) await isOnBoard();
    flushSync(() => setRegistered(isNowRegistered));
    // The button that was pressed has gone with its view.
    if (document.activeElement === document.body) focusPage();
    sendWindowEvent("quillaby:season-identity-updated");
  };
  // Only a level that was really read is above 0.
  const points = currentLevel > 0 ? { xp: totalXP, achievement_points: totalPoints } : undefined;
  if (isRegistered === undefined) return <Loading text={pick(lang, LEADERBOARD_VIEW_TEXTS).loading} />;
  return isRegistered ? (
    <LeaderboardView points={points} onAccountDeleted={() => void change(false)} />
  ) : (
    <LeaderboardRegistration points={points} onComplete={() => void change(true)} />
  );
}
