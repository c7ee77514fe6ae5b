import { Check, CircleAlert, Info, OctagonX, TriangleAlert } from "lucide-react";
import { fill, pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { ISSUE_TEXTS } from "./issueTexts";
import type { KnownIssue } from "./useKnownIssues";

export type IssueTab = "open" | "resolved";
type Severity = keyof (typeof ISSUE_TEXTS)["en"]["severity"];

const SEVERITY_ICONS = { low: Info, medium: CircleAlert, high: TriangleAlert, critical: OctagonX };

const GREEN = "border-current bg-green-500/15 text-green-300 in-data-[theme=light]:text-green-800";
const SEVERITY_BADGE_CLASSES: Record<Severity, string> = {
  low: "border-current bg-blue-500/15 text-blue-300 in-data-[theme=light]:text-blue-800",
  medium: "border-current bg-yellow-500/15 text-yellow-300 in-data-[theme=light]:text-yellow-800",
  high: "border-current bg-orange-500/15 text-orange-300 in-data-[theme=light]:text-orange-800",
  critical: "border-current bg-red-500/15 text-red-300 in-data-[theme=light]:text-red-800",
};

const severityOf = ({ severity = "" }: KnownIssue): Severity =>
  Object.hasOwn(SEVERITY_ICONS, severity) ? (severity as Severity) : "low";

interface KnownIssueCardProps {
  issue: KnownIssue;
  tab: IssueTab;
  lang: string;
}

/** One problem: how bad it is, whom it concerns, and when it was solved. */
export function KnownIssueCard({ issue, tab, lang }: KnownIssueCardProps) {
  const texts = pick(lang, ISSUE_TEXTS);
  const isResolved = tab === "resolved";
  const severity = severityOf(issue);
  const Icon = isResolved ? Check : SEVERITY_ICONS[severity];
  const colours = isResolved ? GREEN : SEVERITY_BADGE_CLASSES[severity];
  const written = Object.hasOwn(ISSUE_TEXTS, lang) ? lang : "en";
  return (
    <li
      className={classNames(
        "animate-rise rounded-control border p-4",
        isResolved ? "border-success" : "border-line",
      )}
    >
      {/* On a phone the title has a line of its own. */}
      <div className="flex items-start gap-3 max-sm:flex-wrap max-sm:items-center max-sm:justify-between">
        <span className={`grid size-9 shrink-0 place-items-center rounded-small border ${colours}`}>
          <Icon aria-hidden="true" className="size-5" />
        </span>
        <h3
          className={classNames(
            "min-w-0 grow font-semibold wrap-anywhere hyphens-auto max-sm:order-last max-sm:basis-full",
            isResolved && "text-text-secondary line-through",
          )}
        >
          {issue[`title_${written}`]}
        </h3>
        <span className={`shrink-0 rounded-full border px-2.5 py-0.5 text-small font-semibold ${colours}`}>
          {isResolved ? texts.resolvedBadge : texts.severity[severity]}
        </span>
      </div>
      <p className="mt-3 text-label whitespace-pre-line text-text-secondary">{issue[`content_${written}`]}</p>
      <div className="mt-3 flex flex-wrap items-center gap-x-4 gap-y-1 text-small text-text-secondary empty:hidden">
        {issue.cve_id && (
          <code className={`rounded-small border px-1.5 font-mono ${SEVERITY_BADGE_CLASSES.critical}`}>
            {issue.cve_id}
          </code>
        )}
        {issue.affected_versions && (
          <span>
            {texts.affects} <code className="font-mono">{issue.affected_versions}</code>
          </span>
        )}
        {isResolved && issue.resolved_in_version && (
          <span className="flex items-center gap-1 text-green-300 in-data-[theme=light]:text-green-800">
            <Check aria-hidden="true" className="size-4" />
            {fill(texts.fixedIn, { version: issue.resolved_in_version })}
          </span>
        )}
      </div>
    </li>
  );
}
