import { Gamepad2, Info, LogOut, type LucideIcon, Settings } from "lucide-react";
import { BetaTesterButton } from "#/achievements/beta/BetaTesterButton";
import { api } from "#/bridge/api";
import { useLanguage } from "#/i18n/context";
import { sendWindowEvent } from "#/lib/events";
import { classNames } from "#/ui/classNames";
import { useConfirm } from "../frame/confirm/context";
import { letWritingPageSave } from "../frame/letPageSave";
import { PsstToggle } from "../frame/psst/PsstToggle";
import { Tip } from "#/ui/Tip";
import type { ClickGlow } from "./useClickGlow";

interface SidebarFooterProps {
  glow: ClickGlow;
  isMinimalMode: boolean;
  hasPsst: boolean;
}

const ROUND =
  "grid size-11 place-items-center rounded-full text-text-tertiary transition duration-150 hover:bg-accent-muted hover:text-text-primary";

export function SidebarFooter({ glow, isMinimalMode, hasPsst }: SidebarFooterProps) {
  const { t } = useLanguage();
  const confirmLogout = useLogout();
  const games = t("sidebar.games");

  return (
    <footer className="flex flex-wrap items-center justify-center gap-1 border-t border-line px-3 py-2">
      <BetaTesterButton className={ROUND} />
      <FooterLink id="settings" name={t("sidebar.settings")} icon={Settings} glow={glow} place="left" />
      {!isMinimalMode && (
        <Tip text={games}>
          <button
            type="button"
            aria-label={games}
            className={classNames(ROUND, glow.classOf("games"))}
            onClick={() => {
              glow.mark("games");
              sendWindowEvent("open-boredom-modal");
            }}
          >
            <Gamepad2 className="size-5" />
          </button>
        </Tip>
      )}
      <FooterLink id="about" name={t("sidebar.about")} icon={Info} glow={glow} />
      <button
        type="button"
        className={classNames(
          glow.classOf("logout"),
          "flex min-h-11 grow items-center justify-center gap-2 rounded-control px-3 text-label font-semibold text-text-secondary transition duration-150 hover:bg-accent-muted hover:text-text-primary",
        )}
        onClick={() => {
          glow.mark("logout");
          void confirmLogout();
        }}
      >
        <LogOut className="size-4.5" aria-hidden="true" />
        {t("sidebar.logout")}
      </button>
      {hasPsst && (
        <span className="no-psst">
          <PsstToggle />
        </span>
      )}
    </footer>
  );
}

interface FooterLinkProps {
  id: "settings" | "about";
  name: string;
  icon: LucideIcon;
  glow: ClickGlow;
  place?: "left";
}

function FooterLink({ id, name, icon: Icon, glow, place }: FooterLinkProps) {
  return (
    <Tip text={name} {...(place && { place })}>
      <a
        href={`#/${id}`}
        aria-label={name}
        className={classNames(ROUND, glow.classOf(id))}
        onClick={() => glow.mark(id)}
      >
        <Icon className="size-5" />
      </a>
    </Tip>
  );
}

function useLogout() {
  const { t } = useLanguage();
  const confirm = useConfirm();
  return async () => {
    const yes = await confirm({
      title: t("sidebar.logoutConfirmTitle"),
      message: t("sidebar.logoutConfirmMessage"),
      description: t("sidebar.logoutConfirmDescription"),
      note: t("login.whatIsGuarded"),
      cancelText: t("sidebar.logoutCancel"),
      confirmText: t("sidebar.logoutConfirm"),
    });
    if (!yes) return;
    await letWritingPageSave();
    try {
      await api().security.lock();
    } catch (error) {
      console.error("Logout failed:", error);
    }
    // A desktop host has locked by now; everywhere else, and where it couldn't, this does it.
    sendWindowEvent("logout");
    location.hash = "/";
  };
}
