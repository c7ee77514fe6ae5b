import type { Location } from "react-router";

/** The browser is ahead of the views: the user may already be on the way to another page. */
export const isHere = ({ key }: Location): boolean =>
  ((history.state as { key?: string } | null)?.key ?? "default") === key;
