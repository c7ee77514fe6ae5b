import { Link2, UserRound } from "lucide-react";
import { useUserSession } from "#/account/session";
import { Button } from "#/ui/Button";
import { useSettingsPage } from "./context";

/** The way to the optional account. */
export function AccountButton() {
  const { pageTexts, openDialog } = useSettingsPage();
  const { isLoggedIn } = useUserSession();
  return (
    <Button look={isLoggedIn ? "main" : "quiet"} onClick={() => openDialog({ kind: "account" })}>
      <UserRound className="size-5" aria-hidden="true" />
      {isLoggedIn ? pageTexts.account : pageTexts.login}
    </Button>
  );
}

/** The fasting app is joined through the account. */
export function KestruneButton() {
  const { pageTexts, openDialog, showPageMessage } = useSettingsPage();
  const { isLoggedIn } = useUserSession();
  const connect = () => {
    if (!isLoggedIn) showPageMessage(pageTexts.needsAccount, "info");
    openDialog({ kind: "account" });
  };
  return (
    <Button look="quiet" className="w-full" onClick={connect}>
      <Link2 className="size-5" aria-hidden="true" />
      {pageTexts.connectKestrune}
    </Button>
  );
}
