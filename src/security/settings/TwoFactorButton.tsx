import { useState } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { TwoFactorDialog } from "./TwoFactorDialog";
import { TWO_FACTOR_TEXTS } from "./twoFactorTexts";

export function TwoFactorButton({ hasPatternLock }: { hasPatternLock: boolean }) {
  const texts = pick(useLanguage().lang, TWO_FACTOR_TEXTS);
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button look="quiet" onClick={() => setOpen(true)}>
        {texts.manage}
      </Button>
      {/* Closed, it forgets the secret, the codes and whatever was typed. */}
      {isOpen && <TwoFactorDialog onClose={() => setOpen(false)} hasPatternLock={hasPatternLock} />}
    </>
  );
}
