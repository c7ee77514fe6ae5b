import { createContext, useContext } from "react";

/** Where dialogs and toasts are drawn: at the end of the page, unless a view keeps its own to itself. */
export const OverlayRootContext = createContext<HTMLElement | null>(null);

export const useOverlayRoot = (): HTMLElement => useContext(OverlayRootContext) ?? document.body;
