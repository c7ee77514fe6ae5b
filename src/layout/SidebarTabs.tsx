import { BadgeCheck, House, type LucideIcon, Newspaper, SquarePen } from "lucide-react";
import { useState } from "react";
import { Link, useLocation } from "react-router";
import { useNotifications } from "#/account/notifications/context";
import { useAchievements } from "#/achievements/store/context";
import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";
import { useTheme } from "../frame/theme/context";
import type { ClickGlow } from "./useClickGlow";

const TABS = ["home", "journal", "feed", "achievements"] as const;
type Tab = (typeof TABS)[number];

const ICONS: Record<Tab, LucideIcon> = {
  home: House,
  journal: SquarePen,
  feed: Newspaper,
  achievements: BadgeCheck,
};

const pathOf = (tab: Tab) => (tab === "home" ? "/" : `/${tab}`);

const isActive = (tab: Tab, path: string) =>
  tab === "home" ? path === "/" : path === `/${tab}` || path.startsWith(`/${tab}/`);

/** Home also has its name on pages that no tab leads to, and on an entry's own page. */
function showsName(tab: Tab, path: string, search: string, hovered: Tab | undefined): boolean {
  if (hovered === tab) return true;
  if (tab === "journal" || tab === "feed") return isActive(tab, path);
  if (hovered) return false;
  if (tab === "achievements") return isActive(tab, path);
  return search !== "" || !["/journal", "/feed", "/achievements"].includes(path);
}

export function SidebarTabs({ glow, isMinimalMode }: { glow: ClickGlow; isMinimalMode: boolean }) {
  const { t } = useLanguage();
  const { pathname, search } = useLocation();
  const [hovered, setHovered] = useState<Tab>();
  const { newlyUnlockedAchievements } = useAchievements();

  return (
    <nav aria-label="Quillaby" className="@container px-3 text-small">
      {/* With a large type size the names need a line each. */}
      <div className="flex gap-0.5 @max-[16em]:flex-col">
        {TABS.filter((tab) => !isMinimalMode || tab !== "achievements").map((tab) => {
          const Icon = ICONS[tab];
          const name = t(`sidebar.${tab}`);
          const isOpen = showsName(tab, pathname, search, hovered);
          const active = isActive(tab, pathname);
          return (
            <Link
              key={tab}
              to={pathOf(tab)}
              aria-current={active ? "page" : undefined}
              onClick={() => glow.mark(tab)}
              onPointerEnter={() => setHovered(tab)}
              onPointerLeave={() => setHovered(undefined)}
              className={classNames(
                glow.classOf(tab),
                "relative flex h-11 min-w-7 shrink basis-11 items-center justify-center rounded-control border font-semibold transition-all duration-300",
                isOpen && "grow",
                active
                  ? "border-transparent bg-accent text-on-accent in-data-[theme=light]:border-line in-data-[theme=light]:bg-white in-data-[theme=light]:text-text-primary in-data-[theme=light]:shadow-card"
                  : "border-transparent text-text-tertiary hover:text-text-primary",
              )}
            >
              {tab === "achievements" && newlyUnlockedAchievements.length > 0 && (
                <span className="absolute inset-0 animate-pulse rounded-control bg-linear-to-r from-orange-500 via-purple-500 to-blue-500 opacity-30" />
              )}
              <Icon className="relative size-5 shrink-0" aria-hidden="true" />
              <span
                className={classNames(
                  "relative overflow-hidden whitespace-nowrap transition-all duration-300",
                  "@max-[16em]:ml-1.5 @max-[16em]:max-w-none @max-[16em]:opacity-100 @min-[16em]:text-[min(1em,13px)]",
                  isOpen ? "ml-1.5 max-w-60 opacity-100" : "max-w-0 opacity-0",
                )}
              >
                {name}
              </span>
              {tab === "home" && <UnreadBadge />}
            </Link>
          );
        })}
      </div>
    </nav>
  );
}

function UnreadBadge() {
  const { unreadCount } = useNotifications();
  const isLight = useTheme().themeId === "light";
  return (
    <span
      className={classNames(
        "absolute -top-1 right-1 min-w-5 rounded-full px-1 text-center text-tiny text-white transition-transform duration-200",
        isLight ? "bg-orange-700" : "bg-red-600",
        unreadCount === 0 && "scale-0",
      )}
    >
      {unreadCount > 9 ? "9+" : unreadCount || ""}
    </span>
  );
}
