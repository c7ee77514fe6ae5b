import { Check, Gift } from "lucide-react";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { Spinner } from "#/ui/Spinner";
import { QuilletIcon } from "../QuilletIcon";
import type { Quest, QuestProgress } from "./quests";
import type { QuestTexts } from "./questTexts";
import "../seasons.css";

interface QuestCardProps {
  quest: Quest;
  progress: QuestProgress | undefined;
  onClaim: () => void;
  claiming: boolean;
  texts: QuestTexts;
}

export function QuestCard({ quest, progress, onClaim, claiming, texts }: QuestCardProps) {
  const count = progress?.currentCount ?? 0;
  const { name, description, targetCount, rewardAmount } = quest;
  const isComplete = count >= targetCount;
  const isClaimed = Boolean(progress?.isClaimed);
  const isClaimable = isComplete && !isClaimed;
  return (
    <li
      className={classNames(
        "flex gap-3 rounded-control border bg-field p-3 max-sm:flex-col sm:items-center sm:gap-4 sm:p-4",
        isClaimable ? "border-pink-500 in-data-[theme=light]:border-text-tertiary" : "border-line",
        isClaimed && "border-success/50",
      )}
    >
      <div className="min-w-0 grow">
        <h4 className="text-body leading-snug font-semibold wrap-anywhere">{name}</h4>
        {description && <p className="text-label text-text-secondary">{description}</p>}
        <p className="mt-2 flex justify-between gap-2 text-small text-text-secondary">
          <span>{texts.progress}</span>
          <span className="tabular-nums">
            {count} / {targetCount}
          </span>
        </p>
        <div aria-hidden="true" className="mt-1 h-2 overflow-hidden rounded-full bg-bg-700">
          <div
            className={classNames("quest-bar h-full rounded-full", isComplete ? "bg-success" : "bg-warm")}
            style={{ width: `${Math.min(100, (count / targetCount) * 100)}%` }}
          />
        </div>
      </div>
      <div className="flex shrink-0 items-center justify-between gap-2 sm:flex-col">
        <span className="flex items-center gap-1.5 font-semibold tabular-nums">
          <QuilletIcon size={20} />
          {rewardAmount.toLocaleString()}
        </span>
        {isClaimable && (
          <Button
            onClick={onClaim}
            disabled={claiming}
            aria-busy={claiming}
            aria-label={`${texts.claim}: ${name}`}
            className={classNames("px-3! text-label", !claiming && "quest-claim")}
          >
            {claiming ? (
              <Spinner className="size-4 border-2 border-current border-t-transparent" />
            ) : (
              <Gift aria-hidden="true" className="size-4" />
            )}
            {texts.claim}
          </Button>
        )}
        {isClaimed && (
          <span className="flex items-center gap-1 text-label font-semibold text-success">
            <Check aria-hidden="true" className="size-4" />
            {texts.claimed}
          </span>
        )}
      </div>
    </li>
  );
}
