import { CircleCheck, LockKeyhole, LogOut, Trophy, UserRound } from "lucide-react";
import { useAchievements } from "#/achievements/store/context";
import { leaveFor } from "#/frame/leaveFor";
import { isIosPlatform } from "#/platform/appleSignIn";
import { Button } from "#/ui/Button";
import type { UserSession } from "../session";
import { handleAppleLink } from "./apple";
import { useAccountDialog } from "./context";
import { BUTTON_ROW, ENDING, Mistake, PasswordInput, takeOver, WorkButton } from "./controls";
import { NewPasswordFields } from "./ForcedPasswordChange";
import { KestruneLinkPanel } from "./KestruneLinkPanel";
import { LeaderboardBox } from "./LeaderboardBox";
import { handleDeleteAccount, handleLogout } from "./leaveAccount";
import { CLOSED_PASSWORD_SECTION, handleChangePassword } from "./passwords";
import { useHeir } from "./useHeir";

/** The dialog is away before the page changes. */
const CLOSING_MS = 50;

/** Who is signed in, and all that can be done with the account. */
export function AccountView({ session }: { session: UserSession }) {
  const { store, texts, lang, onClose } = useAccountDialog();
  const { totalPoints, unlockedCount } = useAchievements().stats;
  const showAchievements = (tab: "achievements" | "leaderboard") => () => {
    onClose();
    setTimeout(() => void leaveFor("/achievements", { state: { tab } }), CLOSING_MS);
  };
  return (
    <div className="flex flex-col gap-4">
      <div className="flex items-center gap-3">
        <span className="grid size-12 shrink-0 place-items-center rounded-full bg-accent-muted text-accent-text">
          <UserRound className="size-6" aria-hidden="true" />
        </span>
        <div className="min-w-0">
          <p className="truncate font-semibold">{session.user?.username}</p>
          <p className="truncate text-label text-text-secondary">{session.user?.email}</p>
        </div>
      </div>
      <KestruneLinkPanel lang={lang} />
      <button
        type="button"
        onClick={showAchievements("achievements")}
        className="flex min-h-14 items-center gap-3 rounded-control border border-line px-4 py-2 text-left transition duration-150 hover:bg-accent-muted"
      >
        <Trophy className="size-5 shrink-0 text-warm" aria-hidden="true" />
        <span className="min-w-0 grow hyphens-auto">{texts.achievementPoints}</span>
        <span className="shrink-0 font-semibold tabular-nums">
          {totalPoints.toLocaleString()} ({unlockedCount})
        </span>
      </button>
      <LeaderboardBox achievementPoints={totalPoints} onShow={showAchievements("leaderboard")} />
      <PasswordSection />
      <AppleLink />
      <Button look="quiet" onClick={() => handleLogout(store)}>
        <LogOut className="size-5" aria-hidden="true" />
        {texts.logout}
      </Button>
      <DeleteSection />
    </div>
  );
}

function PasswordSection() {
  const { store, state, texts } = useAccountDialog();
  const { changePassword } = texts;
  const opener = useHeir<HTMLButtonElement>(state.passwordSectionOpen);
  if (!state.passwordSectionOpen) {
    return (
      <Button
        ref={opener}
        look="quiet"
        onClick={() => store.set({ passwordSectionOpen: true, passwordError: null })}
      >
        <LockKeyhole className="size-5" aria-hidden="true" />
        {changePassword.menuItem}
      </Button>
    );
  }
  return (
    <form
      ref={takeOver}
      className="flex flex-col gap-3 rounded-control border-line sm:border sm:p-4"
      onSubmit={(event) => event.preventDefault()}
    >
      <h3 className="font-semibold">{changePassword.title}</h3>
      <Mistake text={state.passwordError} />
      <PasswordInput name="currentPasswordInput" label={changePassword.currentPassword} />
      <NewPasswordFields />
      <div className={BUTTON_ROW}>
        <Button look="quiet" onClick={() => store.set(CLOSED_PASSWORD_SECTION)}>
          {changePassword.cancel}
        </Button>
        <WorkButton isBusy={state.isChangingPassword} onClick={() => void handleChangePassword(store)}>
          {changePassword.submit}
        </WorkButton>
      </div>
    </form>
  );
}

/** So that the account opens by Apple's sign-in, too. */
function AppleLink() {
  const { store, state, texts } = useAccountDialog();
  if (!isIosPlatform()) return null;
  if (state.appleLinked) {
    return (
      <p className="flex min-h-11 items-center justify-center gap-2 font-semibold text-success">
        <CircleCheck className="size-5" aria-hidden="true" />
        {texts.apple.linked}
      </p>
    );
  }
  return (
    <button
      type="button"
      disabled={state.isBusy}
      onClick={() => void handleAppleLink(store)}
      className="min-h-11 rounded-control border border-line bg-white px-5 font-bold text-black disabled:opacity-50"
    >
      {texts.apple.link}
    </button>
  );
}

function DeleteSection() {
  const { store, state, texts, onClose } = useAccountDialog();
  const opener = useHeir<HTMLButtonElement>(state.deleteConfirmOpen);
  if (!state.deleteConfirmOpen) {
    return (
      <Button
        ref={opener}
        look="plain"
        className={ENDING}
        onClick={() => store.set({ deleteConfirmOpen: true })}
      >
        {texts.deleteAccount}
      </Button>
    );
  }
  return (
    <div
      ref={takeOver}
      data-deliberate=""
      className="flex flex-col gap-3 rounded-control border border-danger/40 bg-danger/10 p-4"
    >
      <p className="font-semibold">{texts.deleteConfirm}</p>
      <div className={BUTTON_ROW}>
        <Button look="quiet" onClick={() => store.set({ deleteConfirmOpen: false })}>
          {texts.close}
        </Button>
        <WorkButton
          look="danger"
          isBusy={state.isBusy}
          onClick={() => void handleDeleteAccount(store, onClose)}
        >
          {texts.deleteAccount}
        </WorkButton>
      </div>
    </div>
  );
}
