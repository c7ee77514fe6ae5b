import { Star } from "lucide-react";
import { createPortal } from "react-dom";
import { useLanguage } from "#/i18n/context";
import { useOverlayRoot } from "#/ui/overlayRoot";
import { type BetaPointNotification, useBetaTester } from "./context";
import { countPoints } from "./texts";
import "./beta.css";

/** Over every page, for those who take part. */
export function BetaPointToastFeed() {
  const { isBetaTester, hasClaimedReward, hasOptedOut, pointNotifications } = useBetaTester();
  if (!isBetaTester || hasClaimedReward || hasOptedOut) return null;
  return <BetaPointToasts notifications={pointNotifications} />;
}

/** What a task that was just completed is worth. */
export function BetaPointToasts({ notifications }: { notifications: readonly BetaPointNotification[] }) {
  const { lang } = useLanguage();
  return createPortal(
    <div role="status" className="beta-toasts">
      {notifications.map(({ id, points, taskTitle }) => (
        <div key={id} className="beta-toast">
          <Star className="beta-toast__star" aria-hidden="true" />
          <span className="min-w-0">
            <strong className="block text-body">+{countPoints(lang, points)}</strong>
            <span className="block text-small">{taskTitle}</span>
          </span>
        </div>
      ))}
    </div>,
    useOverlayRoot(),
  );
}
