import { useBetaTester } from "#/achievements/beta/context";
import { classNames } from "#/ui/classNames";
import { Button } from "#/ui/Button";
import { act } from "./debugActions";
import { DebugCard } from "./DebugCard";
import { debugTexts } from "./debugTexts";

/** Starts the beta testers' programme over. Its status is German in every language. */
export function BetaProgramResetCard({ lang }: { lang: string }) {
  const texts = debugTexts(lang);
  const { isBetaTester, hasOptedOut, hasClaimedReward, progress, resetBetaState } = useBetaTester();
  const yesOrNo = (is: boolean) => (is ? "✓ Ja" : "✗ Nein");
  const rows = [
    { name: "Status:", value: isBetaTester ? "✓ Aktiv" : "✗ Inaktiv", isGood: isBetaTester },
    { name: "Opt-Out:", value: yesOrNo(hasOptedOut), isGood: !hasOptedOut },
    { name: "Reward claimed:", value: yesOrNo(hasClaimedReward), isGood: hasClaimedReward },
  ];
  const reset = () =>
    act({
      question: texts.betaQuestion,
      work: () => {
        resetBetaState();
        return texts.betaDone;
      },
      log: "Beta reset failed:",
      failed: texts.resetFailed,
    });
  return (
    <DebugCard title={texts.betaTitle}>
      <dl className="grid grid-cols-2 gap-1 text-label">
        {rows.map(({ name, value, isGood }) => (
          <div key={name} className="contents">
            <dt>{name}</dt>
            <dd className={classNames("text-right font-semibold", isGood ? "text-success" : "text-danger")}>
              {value}
            </dd>
          </div>
        ))}
        <dt>Fortschritt:</dt>
        <dd className="text-right font-semibold text-purple-400 in-data-[theme=light]:text-purple-700">
          {progress.completed}/{progress.total} ({progress.percentage}%)
        </dd>
      </dl>
      <p className="text-small text-text-secondary">{texts.betaNote}</p>
      <Button
        className="bg-purple-600 text-white hover:bg-purple-700 hover:text-white"
        onClick={() => void reset()}
      >
        🧪 {texts.betaReset}
      </Button>
    </DebugCard>
  );
}
