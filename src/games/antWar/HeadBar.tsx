/*
 * Shows the state of the war and offers its controls in one bar above the field. The figures on
 * the left are read from the session's store and redrawn when it changes. On the right, buttons
 * that concern the display write to the screen store, while speed and pause go through game.order,
 * as they change the war itself. Saving, loading and closing are handed in from outside.
 */
import type { ComponentProps, ReactNode } from "react";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { colon, pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import type { AntWarSession } from "./game";
import { ANT_WAR_TEXTS } from "./texts";

interface HeadBarProps {
  game: AntWarSession;
  onSave: () => void;
  onLoad: () => void;
  onClose: () => void;
}

/**
 * The order matters: the buttons take their number from the position, so "surface" shows [1] and
 * "split" shows [3].
 */
const VIEWS = ["surface", "underground", "split"] as const;
/**
 * Factors written straight into war.speed, by which movement, damage and chances are multiplied.
 * The highlight compares for equality, so a speed that is not listed here lights no button.
 */
const SPEEDS = [0.5, 1, 2, 4];

export const HeadBar = (props: HeadBarProps) => (
  <header className="flex w-full shrink-0 flex-wrap items-center justify-between gap-x-4 gap-y-2 text-small">
    <WarFigures game={props.game} />
    <Controls {...props} />
  </header>
);

function WarFigures({ game }: { game: AntWarSession }) {
  const { lang } = useLanguage();
  const texts = pick(lang, ANT_WAR_TEXTS);
  const figures = useStore(game.figures);
  const { blackShare, redShare, isNight, isRaining } = figures;
  // The two shares are widths in percent of the same bar: 30 and 20 fill half of it and leave the
  // rest as ground that neither side holds. The bar is hidden from screen readers because the
  // numbers beside it say the same.
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-1 tabular-nums">
      <h2 className="text-title!">🐜 VivEra 2</h2>
      <p>
        <Dot className="bg-neutral-900 outline outline-white/60" />
        {texts.black}
        {colon(lang)} {figures.blackAnts} | 🍎 {figures.blackFood}
      </p>
      <p>
        <Dot className="bg-red-600" />
        {texts.red}
        {colon(lang)} {figures.redAnts} | 🍎 {figures.redFood}
      </p>
      <p className="flex flex-wrap items-center gap-x-2">
        {texts.ground}
        {colon(lang)}
        <span
          aria-hidden="true"
          className="flex h-2.5 w-24 overflow-hidden rounded-full border border-line bg-field"
        >
          <i className="bg-neutral-400" style={{ width: `${blackShare}%` }} />
          <i className="bg-red-600" style={{ width: `${redShare}%` }} />
        </span>
        <span>
          {blackShare}%/{redShare}%
        </span>
      </p>
      <p>
        <Dot className="bg-yellow-400" />
        {texts.you}
        {colon(lang)} {figures.followers}
      </p>
      <p className="rounded-small bg-field px-2 py-1">
        {texts.seasons[figures.season]} | {texts.day} {figures.dayCount} | {isNight ? "🌙" : "☀️"}{" "}
        {figures.timeOfDay}%{isRaining && " 🌧️"}
      </p>
    </div>
  );
}

/**
 * A coloured mark that repeats what the text next to it says, hence hidden from screen readers.
 */
const Dot = ({ className }: { className: string }) => (
  <i aria-hidden="true" className={classNames("mr-1.5 inline-block size-2.5 rounded-full", className)} />
);

/**
 * Reads two stores: what is on show comes from game.screen, speed and pause from game.figures. A
 * button therefore lights up by the stored state and not by the click, and also follows changes
 * made by key.
 */
function Controls({ game, onSave, onLoad, onClose }: HeadBarProps) {
  const { lang } = useLanguage();
  const texts = pick(lang, ANT_WAR_TEXTS);
  const { view, isMapShown, areUpgradesShown } = useStore(game.screen);
  const { speed, isPaused } = useStore(game.figures);
  // Taken out of the store and called on its own. Each call names just the field to change.
  const { set } = game.screen;
  // The void in the orders throws away the value of the assignment, so that the callback returns
  // nothing. The pause button names what a click will do, not the present state: it reads Play
  // while the war is paused.
  return (
    <div className="flex flex-wrap items-center gap-1.5">
      <BarButton isOn={areUpgradesShown} onClick={() => set({ areUpgradesShown: !areUpgradesShown })}>
        🏗️ {texts.upgrades} [Q]
      </BarButton>
      <BarButton isOn={isMapShown} onClick={() => set({ isMapShown: !isMapShown })}>
        🗺️ {texts.map} [M]
      </BarButton>
      <Group>
        {VIEWS.map((each, i) => (
          <BarButton key={each} isOn={each === view} onClick={() => set({ view: each })}>
            {texts.views[each]} [{i + 1}]
          </BarButton>
        ))}
      </Group>
      <Group>
        <span className="px-1">
          {texts.speed}
          {colon(lang)}
        </span>
        {SPEEDS.map((each) => (
          <BarButton
            key={each}
            isOn={each === speed}
            onClick={() => game.order((war) => void (war.speed = each))}
          >
            {each}x
          </BarButton>
        ))}
      </Group>
      <BarButton onClick={() => game.order((war) => void (war.isPaused = !war.isPaused))}>
        {isPaused ? `▶ ${texts.play}` : `⏸ ${texts.pause}`}
      </BarButton>
      <BarButton aria-label={texts.save} title={`${texts.save} (F5)`} onClick={onSave}>
        💾
      </BarButton>
      <BarButton aria-label={texts.load} title={`${texts.load} (F9)`} onClick={onLoad}>
        📂
      </BarButton>
      <BarButton title={texts.close} onClick={onClose}>
        ✕ ESC
      </BarButton>
    </div>
  );
}

const Group = ({ children }: { children: ReactNode }) => (
  <div className="flex flex-wrap items-center gap-1">{children}</div>
);

interface BarButtonProps extends ComponentProps<"button"> {
  /** Highlighted; left out by buttons that only do something. */
  isOn?: boolean;
}

/**
 * The spread comes before aria-pressed and className, so these two cannot be replaced by a caller,
 * while type can. With isOn left out, aria-pressed is undefined and React omits it, so a plain
 * button is not announced as a switch; with false it is announced as not pressed.
 */
const BarButton = ({ isOn, ...props }: BarButtonProps) => (
  <button
    type="button"
    {...props}
    aria-pressed={isOn}
    className={classNames(
      "min-h-9 min-w-9 rounded-small border px-2.5 font-semibold transition duration-150 pointer-coarse:min-h-11 pointer-coarse:min-w-11",
      isOn
        ? "border-accent bg-accent text-on-accent"
        : "border-line bg-field text-text-secondary hover:text-text-primary",
    )}
  />
);
