import {
  type CSSProperties,
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { NavigationType, useLocation, useNavigationType } from "react-router";
import { useLanguage } from "#/i18n/context";
import { noteText, readStoredText } from "#/lib/storage";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { focusPage } from "#/ui/focusPage";
import { ReflectionPrompts } from "../journal/reflections/prompt/ReflectionPrompts";
import { MobileTabBar } from "./MobileTabBar";
import { MobileTopBar } from "./MobileTopBar";
import { Sidebar } from "./Sidebar";
import { SidebarToggle } from "./SidebarToggle";
import "./layout.css";
import "../frame/psst/psst.css";

const COLLAPSED_KEY = "quillaby_sidebar_collapsed";

/**
 * The frame around every page: the sidebar on wide windows, two floating bars on narrow ones. Both are
 * always there and the style sheet chooses, so turning a tablet loses nothing. A page draws its own `main`,
 * with `min-h-full` where it wants all the room, or `absolute inset-0` where it scrolls by itself.
 */
export function MainLayout({ children }: { children: ReactNode }) {
  const [isCollapsed, setIsCollapsed] = useState(() => readStoredText(COLLAPSED_KEY) === "true");
  const [isPointerOver, setIsPointerOver] = useState(false);
  const page = useRef<HTMLDivElement>(null);
  const hover = {
    onPointerEnter: () => setIsPointerOver(true),
    onPointerLeave: () => setIsPointerOver(false),
  };
  const toggle = () => {
    setIsCollapsed(!isCollapsed);
    noteText(COLLAPSED_KEY, String(!isCollapsed));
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
      {!isCollapsed && <SkipToPage page={page} />}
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
        <PageArea area={page}>{children}</PageArea>
      </div>
      <MobileTabBar />
      <MobileTopBar />
      <ReflectionPrompts />
    </div>
  );
}

const SKIP_TEXTS = {
  de: "Zum Inhalt",
  en: "Skip to the page",
  es: "Ir al contenido",
  fr: "Aller au contenu",
  it: "Vai al contenuto",
};

/** Spares keyboard users the way through the whole sidebar. */
function SkipToPage({ page }: { page: RefObject<HTMLElement | null> }) {
  return (
    <Button
      className="fixed top-3 left-3 z-50 -translate-y-20 focus-visible:translate-y-0 max-md:hidden"
      onClick={() => page.current?.focus()}
    >
      {pick(useLanguage().lang, SKIP_TEXTS)}
    </Button>
  );
}

/** What had the focus may have gone with its page. Whoever comes back finds it on the way they took. */
function takeFocusAlong(area: HTMLElement | null, before: string): void {
  if (document.activeElement !== document.body && document.activeElement !== area) return;
  const way = area?.querySelector<HTMLElement>(`a[href="${CSS.escape(before)}"]`);
  if (way) way.focus({ preventScroll: true });
  else focusPage(area);
}

interface PageAreaProps {
  area: RefObject<HTMLDivElement | null>;
  children: ReactNode;
}

function PageArea({ area, children }: PageAreaProps) {
  const location = useLocation();
  const step = useNavigationType();
  const shown = useRef(location);
  /** How far each visited page was scrolled. */
  const [places] = useState(() => new Map<string, number>());
  // An address that was typed, or came by a plain link, has no key of its own.
  const place = location.key + location.pathname;
  // Every page begins at its top, unless somebody comes back to it. The first is there already, and scrolling
  // it would lay it out twice.
  useLayoutEffect(() => {
    const { pathname, search } = shown.current;
    shown.current = location;
    // A new entry that was saved stays where it is, and only gets an address of its own.
    const isSaved = step === NavigationType.Replace && location.pathname.startsWith(`${pathname}/`);
    if (pathname === location.pathname || isSaved) return;
    area.current?.scrollTo(0, (step === NavigationType.Pop && places.get(place)) || 0);
    // Once the page has drawn its lists.
    queueMicrotask(() => takeFocusAlong(area.current, `#${pathname}${search}`));
  }, [area, location, step, places, place]);
  // The lock screen has gone with its password field.
  useEffect(() => {
    if (document.activeElement === document.body) focusPage(area.current);
  }, [area]);
  return (
    <div
      ref={area}
      onScroll={({ currentTarget }) => places.set(place, currentTarget.scrollTop)}
      tabIndex={-1}
      className="outline-none relative min-h-0 grow overflow-y-auto pt-14 pb-[calc(4rem+env(safe-area-inset-bottom))] scroll-pb-4 md:scroll-pb-20 in-[body:not(.kb-open)]:max-md:scroll-pb-[calc(5.5rem+env(safe-area-inset-bottom))] md:p-0"
    >
      {children}
    </div>
  );
}
