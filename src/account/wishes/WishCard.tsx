import { CalendarClock, Check, ChevronDown, ChevronUp } from "lucide-react";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import type { Vote, Wish } from "./wishService";
import { WISHLIST_TEXTS, type WISH_STATUS_LABELS } from "./wishTexts";

interface WishCardProps {
  wish: Wish;
  /** This device's vote on it. */
  userVote: Vote | undefined;
  onVote: (id: Wish["id"], vote: Vote) => void;
  isVoting: boolean;
  lang: string;
  statusLabels: (typeof WISH_STATUS_LABELS)["en"];
}

export function WishCard({ wish, userVote, onVote, isVoting, lang, statusLabels }: WishCardProps) {
  const texts = pick(lang, WISHLIST_TEXTS);
  const { id, title, description, status, upvotes, downvotes, submitted_by_username } = wish;
  const isDone = status === "implemented";
  const score = upvotes - downvotes;
  const arrow = (vote: Vote) => {
    const Icon = vote === 1 ? ChevronUp : ChevronDown;
    const name = vote === 1 ? texts.up : texts.down;
    return (
      <button
        type="button"
        title={name}
        aria-label={`${name}: ${title}`}
        aria-pressed={userVote === vote}
        disabled={isVoting}
        onClick={() => onVote(id, vote)}
        className={classNames(
          "grid size-11 place-items-center rounded-control transition-colors duration-150 disabled:opacity-50",
          userVote === vote
            ? "bg-accent text-on-accent"
            : "text-text-secondary hover:bg-accent-muted hover:text-text-primary",
        )}
      >
        <Icon className="size-5" />
      </button>
    );
  };
  return (
    <li className="flex gap-3 rounded-control border border-line bg-field p-3">
      {isDone ? (
        <span className="grid size-11 shrink-0 place-items-center rounded-full bg-success/15 text-success">
          <Check aria-hidden="true" className="size-5" />
        </span>
      ) : (
        <div className="flex shrink-0 flex-col items-center">
          {arrow(1)}
          <strong
            title={texts.score}
            className={classNames(
              "min-w-9 rounded-full px-2 text-center text-label tabular-nums",
              score > 0 && "bg-success/20",
              score < 0 && "bg-danger/20",
              score === 0 && "bg-bg-700/30",
            )}
          >
            {score > 0 ? `+${score}` : score}
          </strong>
          {arrow(-1)}
        </div>
      )}
      <div className="min-w-0 grow self-center text-label">
        <h3 className="text-body font-semibold hyphens-auto wrap-anywhere">{title}</h3>
        {status === "planned" && (
          <p className="mt-1 inline-flex items-center gap-1.5 rounded-full bg-accent-muted px-2.5 py-0.5 text-small font-semibold text-accent-text">
            <CalendarClock aria-hidden="true" className="size-3.5" />
            {statusLabels.planned}
          </p>
        )}
        {isDone && wish.implemented_in_version && (
          <p className="text-small font-semibold text-success">v{wish.implemented_in_version}</p>
        )}
        {description && <p className="mt-1 line-clamp-2 wrap-anywhere text-text-secondary">{description}</p>}
        <p className="mt-1 flex flex-wrap gap-x-3 text-small text-text-tertiary">
          {submitted_by_username && (
            <span className="wrap-anywhere">
              {texts.by} {submitted_by_username}
            </span>
          )}
          {!isDone && (
            <span className="tabular-nums">
              ↑ {upvotes} ↓ {downvotes}
            </span>
          )}
        </p>
      </div>
    </li>
  );
}
