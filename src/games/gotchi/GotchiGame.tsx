/*
 * Shows the game in a layer: a hint while the achievement is lacking, otherwise the pet with its
 * needs and buttons. The pet's rules live in the game object, which is made once per mount; this
 * component reads its store, drives it with three timers and passes clicks on to it. One timer
 * counts cooldowns down, one lets a sleeper rest and one lets time pass for a hatched pet. What is
 * shown below the figure depends on whether the pet is dead, an egg or hatched.
 */
import { useEffect, useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { useInterval } from "#/lib/useInterval";
import { Button } from "#/ui/Button";
import { GameHeader } from "../frame/GameHeader";
import { GameLayer, type GameProps } from "../frame/GameLayer";
import { Bar, GotchiActionButton, GotchiStatBar } from "./controls";
import { createGame, LIVE_SECONDS } from "./game";
import { GotchiFigure } from "./GotchiFigure";
import {
  type Care,
  GOTCHI_STAGE_THRESHOLDS,
  type GotchiState,
  type Mood,
  moodOf,
  type Need,
  NEEDS,
  stageAfter,
  wants,
} from "./pet";
import { GOTCHI_TEXTS } from "./texts";
import "./gotchi.css";

const TITLE = "Quillaby Gotchi";

const NEED_LOOKS: Record<Need, { icon: string; color: string }> = {
  hunger: { icon: "🍖", color: "#ef4444" },
  happiness: { icon: "😊", color: "#f59e0b" },
  energy: { icon: "⚡", color: "#22c55e" },
  hygiene: { icon: "🛁", color: "#3b82f6" },
};
const CARE_LOOKS: Record<Care, { icon: string; color: string }> = {
  feed: { icon: "🍖", color: "#ef4444" },
  play: { icon: "🎮", color: "#f59e0b" },
  wash: { icon: "🛁", color: "#3b82f6" },
};
/**
 * The order of the keys above is the order of the buttons. Object.keys answers plain strings,
 * hence the cast.
 */
const CARES = Object.keys(CARE_LOOKS) as Care[];
const MOODS: Record<Mood, string> = {
  happy: "😊",
  content: "🙂",
  neutral: "😐",
  sad: "😢",
  sick: "🤢",
  sleeping: "💤",
  dead: "💀",
};

export function GotchiGame({ onClose }: GameProps) {
  // Pet is mounted only once this holds. As createGame runs in there, a locked game neither opens
  // nor changes the stored pet.
  const isUnlocked = useAchievements().hasAchievement("binary_master");
  return (
    <GameLayer name={TITLE} presses={{ Escape: onClose }} className="card max-w-sm p-5">
      {isUnlocked ? <Pet onClose={onClose} /> : <Locked onClose={onClose} />}
    </GameLayer>
  );
}

function Locked({ onClose }: GameProps) {
  const texts = pick(useLanguage().lang, GOTCHI_TEXTS);
  return (
    <>
      <GameHeader icon="🔒" title={TITLE} closeKey="ESC" onClose={onClose} />
      <p className="text-center text-balance">{texts.locked}</p>
      <p className="text-center text-label text-text-secondary">
        <span aria-hidden="true" className="block font-emoji text-page">
          ☯️
        </span>
        {texts.hint}
      </p>
    </>
  );
}

function Pet({ onClose }: GameProps) {
  const texts = pick(useLanguage().lang, GOTCHI_TEXTS);
  // The function itself is handed over, not its result: createGame opens the stored pet and
  // applies the time since the last visit, which must not happen again on each render.
  const [game] = useState(createGame);
  const { pet, cooldowns } = useStore(game.state);
  // The stage and the birth time together are the key of the figure's wrapper, so its entrance
  // plays again after growing up and also after a restart, even when a dead egg is followed by a
  // new egg.
  const { stage, isDead, isSleeping } = pet;
  const isEgg = stage === "egg";
  // The count serves as a key: each new number mounts the figure's inner wrapper and the floating
  // icon anew, which starts their CSS animations over, even if the same icon comes twice. At 0
  // nothing has been given yet and neither is animated.
  const [gift, setGift] = useState({ icon: "", count: 0 });

  // The arrow returns what follow answers, so React calls it to stop following on unmount.
  useEffect(() => game.follow(), [game]);
  useInterval(game.countDown, 1000);
  // Each rest gives 2 energy, so a pet that falls asleep with 0 wakes after 50 rests, or 100
  // seconds.
  useInterval(game.rest, isSleeping && !isDead ? 2000 : null);
  // A new stage begins its first ten seconds anew.
  useEffect(() => {
    // The timer goes on during sleep, but game.liveOn leaves a sleeper as it is and lastUpdate
    // stands still. After waking, its cap of LIVE_SECONDS applies: after a minute asleep the first
    // tick takes 10 seconds off the needs, not 60 or more.
    if (stage === "egg" || isDead) return;
    const timer = setInterval(game.liveOn, LIVE_SECONDS * 1000);
    return () => clearInterval(timer);
  }, [game, stage, isDead]);

  // Called while rendering, it makes the click handler for one kind of care. The gift is shown
  // only if the game answers that the pet took it.
  const care = (kind: Care) => () => {
    if (game.care(kind)) setGift({ icon: CARE_LOOKS[kind].icon, count: gift.count + 1 });
  };
  const mood = moodOf(pet);

  return (
    <>
      <GameHeader
        icon="☯️"
        title={TITLE}
        subtitle={`${texts.stages[stage]} • ${Math.floor(pet.age)} ${texts.minutes}`}
        closeKey="ESC"
        onClose={onClose}
      />
      <div className={isDead ? "relative" : "gotchi-bob relative"}>
        <div key={`${stage}-${pet.birthTime}`} className="gotchi-comes">
          <div key={gift.count} className={gift.count > 0 ? "gotchi-hop" : ""}>
            <GotchiFigure stage={stage} mood={mood} isSleeping={isSleeping} />
          </div>
        </div>
        <span aria-hidden="true" className="absolute top-1 -right-3 font-emoji text-page">
          {MOODS[mood]}
        </span>
        {gift.count > 0 && (
          <span key={gift.count} aria-hidden="true" className="gotchi-gift font-emoji text-page">
            {gift.icon}
          </span>
        )}
      </div>

      {isDead && (
        <>
          <p role="status" className="text-center font-semibold text-balance">
            {texts.died}
          </p>
          <Button onClick={game.restart}>{texts.restart}</Button>
        </>
      )}
      {isEgg && !isDead && (
        <Button onClick={game.hatch} className="w-full">
          <span aria-hidden="true" className="font-emoji">
            🥚
          </span>
          {texts.hatch}
        </Button>
      )}
      {!isEgg && !isDead && (
        <>
          <div className="grid w-full gap-2">
            {NEEDS.map((need) => (
              <GotchiStatBar key={need} label={texts.needs[need]} value={pet[need]} {...NEED_LOOKS[need]} />
            ))}
          </div>
          <div className="grid w-full grid-cols-4 gap-2">
            {CARES.map((kind) => (
              <GotchiActionButton
                key={kind}
                label={texts.care[kind]}
                onClick={care(kind)}
                disabled={!wants(pet, kind)}
                cooldown={cooldowns[kind]}
                {...CARE_LOOKS[kind]}
              />
            ))}
            <GotchiActionButton
              icon={isSleeping ? "☀️" : "💤"}
              label={isSleeping ? texts.wake : texts.sleep}
              color="#8b5cf6"
              onClick={game.toggleSleep}
              disabled={false}
              cooldown={0}
            />
          </div>
          <Evolution pet={pet} />
        </>
      )}
    </>
  );
}

/**
 * Points are never reset at a new stage, so the bar doesn't start from nothing: a baby with 12
 * points shows 12 / 50 and a bar of 24 percent, while one that has just become a child shows 50 /
 * 150 and a third of the bar.
 */
function Evolution({ pet: { stage, evolutionPoints } }: { pet: GotchiState }) {
  const texts = pick(useLanguage().lang, GOTCHI_TEXTS);
  const next = stageAfter(stage);
  // Undefined means elder here. An egg has no next stage either, but Pet doesn't render this part
  // for eggs.
  if (!next) return <p className="text-center text-label text-balance">✨ {texts.highest}</p>;
  const threshold = GOTCHI_STAGE_THRESHOLDS[next];
  return (
    <div className="grid w-full grid-cols-2 gap-y-1 text-small font-semibold text-text-secondary">
      <span>{texts.evolution}</span>
      <span className="text-right tabular-nums">
        {Math.round(evolutionPoints)} / {threshold}
      </span>
      <Bar percent={(evolutionPoints / threshold) * 100} color="#8b5cf6" />
    </div>
  );
}
