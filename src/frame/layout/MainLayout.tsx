import { type CSSProperties, type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { useLocation } from "react-router";
import { writeStoredText } from "#/lib/storage";
import { ReflectionPrompts } from "../reflectionPrompt/ReflectionPrompts";
import { GamesToCome } from "./GamesToCome";
import { MobileTabBar } from "./MobileTabBar";
import { MobileTopBar } from "./MobileTopBar";
import { Sidebar } from "./Sidebar";
import { SidebarToggle } from "./SidebarToggle";
import "./layout.css";
import "../psst/psst.css";

const COLLAPSED_KEY = "quillaby_sidebar_collapsed";

/**
 * The frame around every page: the sidebar on wide windows, two floating bars on narrow ones. Both are
 * always there and the style sheet chooses, so turning a tablet loses nothing. A page draws its own `main`,
 * with `min-h-full` where it wants all the room, or `absolute inset-0` where it scrolls by itself.
 */
export function MainLayout({ children }: { children: ReactNode }) {
  const [isCollapsed, setIsCollapsed] = useState(() => localStorage.getItem(COLLAPSED_KEY) === "true");
  const [isPointerOver, setIsPointerOver] = useState(false);
  const hover = {
    onPointerEnter: () => setIsPointerOver(true),
    onPointerLeave: () => setIsPointerOver(false),
  };
  const toggle = () => {
    setIsCollapsed(!isCollapsed);
    writeStoredText(COLLAPSED_KEY, String(!isCollapsed));
  };

  const sidebarWidth = isCollapsed ? "0px" : "18rem";
  // What floats over the pages stands beside the frame, and keeps off the sidebar, too.
  useLayoutEffect(() => {
    document.documentElement.style.setProperty("--sidebar-width", sidebarWidth);
  }, [sidebarWidth]);

  return (
    <div
      className="isolate flex h-dvh w-full overflow-hidden bg-bg-900"
      style={{ "--sidebar-width": sidebarWidth } as CSSProperties}
    >
      <div
        {...hover}
        inert={isCollapsed}
        className="hidden w-(--sidebar-width) shrink-0 overflow-hidden transition-[width] duration-280 ease-in-out md:block"
      >
        <Sidebar />
      </div>
      <SidebarToggle
        {...hover}
        isCollapsed={isCollapsed}
        isShown={isCollapsed || isPointerOver}
        onClick={toggle}
      />
      <div className="flex min-w-0 grow flex-col">
        <div className="drag-region h-[env(safe-area-inset-top)] shrink-0 md:h-8" />
        <PageArea>{children}</PageArea>
      </div>
      <MobileTabBar />
      <MobileTopBar />
      <ReflectionPrompts />
      <GamesToCome />
    </div>
  );
}

function PageArea({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();
  const area = useRef<HTMLDivElement>(null);
  // Every page begins at its top.
  useLayoutEffect(() => {
    area.current?.scrollTo(0, 0);
  }, [pathname]);
  return (
    <div
      ref={area}
      className="relative min-h-0 grow overflow-y-auto pt-14 pb-[calc(4rem+env(safe-area-inset-bottom))] md:p-0"
    >
      {children}
    </div>
  );
}
