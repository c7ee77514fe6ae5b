import { currentPeriodInfo, isMonthKey, type PeriodInfo, weekStartOfKey } from "#/lib/dates";
import type { ReflectionKind } from "./reflectionContent";

export interface ReflectionAddress {
  /** The router's record of this step: the same one is no step. */
  step: object;
  kind: ReflectionKind;
  /** The entry to show. */
  id?: string;
  /** A month or a week by its key; else it is today's. */
  period?: string;
  /** The entry opens for writing. */
  edit: boolean;
}

interface Place {
  pathname: string;
  search: string;
}

/** What "/reflection/weekly?id=…", "/reflection?mode=monthly&period=2026-12" and the like ask for. */
export function readAddress(place: Place, idInPath?: string): ReflectionAddress {
  const query = new URLSearchParams(place.search);
  const named = /^\/reflection\/(monthly|weekly)\b/.exec(place.pathname)?.[1] ?? query.get("mode");
  return {
    step: place,
    kind: named === "weekly" ? "weekly" : "monthly",
    id: query.get("id") || idInPath,
    period: query.get("period") || undefined,
    edit: query.get("edit") === "1",
  };
}

/** The same address with another entry, or with none. Its other keys stay. */
export function withId({ pathname, search }: Place, id: string | undefined): string {
  const query = new URLSearchParams(search);
  if (id === undefined) query.delete("id");
  else query.set("id", id);
  const isNamed = /^\/reflection(\/(monthly|weekly))?$/.test(pathname);
  return [isNamed ? pathname : "/reflection", query.toString()].filter(Boolean).join("?");
}

/** The periods that an address stands for. A text that names none counts as absent. */
export function periodsOf(
  { kind, period = "" }: Pick<ReflectionAddress, "kind" | "period">,
  now = new Date(),
): PeriodInfo {
  const today = currentPeriodInfo(now);
  if (kind === "monthly") return isMonthKey(period) ? { ...today, month: period } : today;
  const weekStart = weekStartOfKey(period);
  return weekStart ? { ...today, week: period, weekStart } : today;
}
