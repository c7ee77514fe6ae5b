import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Dialog } from "#/ui/Dialog";
import { USER_ACCOUNT_TEXTS } from "./texts/texts";

interface UserAccountModalProps {
  isOpen: boolean;
  onClose: () => void;
}

/** The optional account. The page that opens it holds it for its whole life: closing forgets nothing. */
export function UserAccountModal({ isOpen, onClose }: UserAccountModalProps) {
  const { lang } = useLanguage();
  const texts = pick(lang, USER_ACCOUNT_TEXTS);
  if (!isOpen) return null;
  return (
    <Dialog title={texts.title} onClose={onClose} closesOnEscape={false} width="lg">
      <p className="mt-3 text-text-secondary">{texts.dataPrivacy}</p>
    </Dialog>
  );
}
