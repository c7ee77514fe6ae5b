import { KeyRound } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { Button } from "#/ui/Button";

interface PasskeyPanelProps {
  onSignIn: () => void;
  onDismiss: () => void;
}

export function PasskeyPanel({ onSignIn, onDismiss }: PasskeyPanelProps) {
  const { t } = useLanguage();
  return (
    <div className="flex flex-col items-center gap-3">
      <p className="text-text-secondary">{t("login.usePasskey")}</p>
      <Button className="min-h-13 w-full" onClick={onSignIn}>
        <KeyRound className="size-5" />
        {t("login.passkeySignIn")}
      </Button>
      <Button look="plain" onClick={onDismiss}>
        {t("login.usePasswordInstead")}
      </Button>
    </div>
  );
}
