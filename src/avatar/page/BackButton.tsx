/*
 * Renders a round icon button that goes one step back in the history; its translated name serves
 * as both accessible label and tooltip.
 */
import { ArrowLeft } from "lucide-react";
import { useNavigate } from "react-router";
import { useLanguage } from "#/i18n/context";
import { Button } from "#/ui/Button";

/** Back to wherever somebody came from. */
export function BackButton() {
  const { t } = useLanguage();
  const navigate = useNavigate();
  const name = t("general.back");
  return (
    <Button look="quiet" shape="round" aria-label={name} title={name} onClick={() => void navigate(-1)}>
      <ArrowLeft aria-hidden="true" className="size-5" />
    </Button>
  );
}
