import { ChevronRight } from "lucide-react";
import { pick } from "#/lib/text";
import { Spinner } from "#/ui/Spinner";
import type { FixedCve } from "./useFixedProblems";

const TEXTS = {
  de: {
    loading: "Lade CVEs...",
    title: "🔒 Gelöste Probleme",
    hint: "Klicke auf eine CVE um mehr Details zu sehen",
  },
  en: { loading: "Loading CVEs...", title: "🔒 Fixed Issues", hint: "Click on a CVE to see more details" },
  es: {
    loading: "Cargando CVE...",
    title: "🔒 Problemas resueltos",
    hint: "Haz clic en un CVE para ver más detalles",
  },
  fr: {
    loading: "Chargement des CVE...",
    title: "🔒 Problèmes résolus",
    hint: "Clique sur un CVE pour voir plus de détails",
  },
  it: {
    loading: "Caricamento dei CVE...",
    title: "🔒 Problemi risolti",
    hint: "Clicca su un CVE per vedere più dettagli",
  },
};

const SEVERITY_COLORS: Record<string, string> = {
  critical: "bg-red-700",
  high: "bg-orange-700",
  medium: "bg-yellow-800",
};

interface FixedProblemsProps {
  /** Nothing until an answer came. */
  list: readonly FixedCve[] | undefined;
  isLoading: boolean;
  lang: string;
  onChoose: (cveId: string) => void;
}

/** The problems that a version solved, each a way to the known issues. */
export function FixedProblems({ list = [], isLoading, lang, onChoose }: FixedProblemsProps) {
  const texts = pick(lang, TEXTS);
  if (isLoading)
    return (
      <p role="status" className="flex items-center gap-3 text-label text-text-secondary">
        <Spinner className="size-4 border-2 border-line border-t-accent-text" />
        {texts.loading}
      </p>
    );
  if (list.length === 0) return null;
  return (
    <section>
      <h4 className="font-semibold">{texts.title}</h4>
      <ul className="my-1">
        {list.map((problem) => (
          <li key={problem.cve_id}>
            <button
              type="button"
              onClick={() => onChoose(problem.cve_id)}
              className="-mx-2 flex min-h-11 w-[calc(100%+1rem)] items-center gap-3 rounded-control px-2 py-1.5 text-left text-label hover:bg-accent-muted"
            >
              <span
                className={`shrink-0 rounded-small px-1.5 py-0.5 font-mono text-tiny text-white ${SEVERITY_COLORS[problem.severity] ?? "bg-blue-700"}`}
              >
                {problem.cve_id}
              </span>
              <span className="min-w-0 grow wrap-anywhere">
                {problem[`title_${lang}`] || problem.title_en || problem.title_de}
              </span>
              <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-text-tertiary" />
            </button>
          </li>
        ))}
      </ul>
      <p className="text-small text-text-secondary">{texts.hint}</p>
    </section>
  );
}
