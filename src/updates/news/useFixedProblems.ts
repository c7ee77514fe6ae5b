import { useEffect, useRef, useState } from "react";
import { errorName } from "#/lib/errorMessage";
import { plainRecords } from "#/lib/plainRecord";
import { requestBackend } from "#/platform/backend";

/** A problem that a version solved. */
export interface FixedCve {
  cve_id: string;
  severity: string;
  [title: `title_${string}`]: string | undefined;
}

/** What each version solved, asked once for each; an unanswered question is asked again at the next opening. */
export function useFixedProblems(isOpen: boolean, versions: readonly string[], lang: string) {
  const [fixed, setFixed] = useState<Record<string, readonly FixedCve[]>>({});
  const [loading, setLoading] = useState<readonly string[]>([]);
  /** Answered or under way. */
  const asked = useRef(new Set<string>());
  const wanted = versions.join(" ");

  useEffect(() => {
    if (!isOpen) return;
    const ask = async (version: string) => {
      asked.current.add(version);
      setLoading((before) => [...before, version]);
      try {
        const { body } = await requestBackend<{ success?: boolean; fixedCVEs?: unknown }>(
          "GET",
          `/fixed-cves/${encodeURIComponent(version)}`,
        );
        if (!body) throw new TypeError("No JSON");
        const list = body.success && body.fixedCVEs;
        if (Array.isArray(list))
          setFixed((before) => ({ ...before, [version]: plainRecords<FixedCve>(list, "cve_id") }));
        else asked.current.delete(version);
      } catch (error) {
        console.error(`Failed to fetch CVEs for ${version}:`, errorName(error));
        asked.current.delete(version);
      }
      setLoading((before) => before.filter((other) => other !== version));
    };
    for (const version of wanted.split(" ")) if (!asked.current.has(version)) void ask(version);
  }, [isOpen, wanted, lang]);

  return { fixed, loading };
}
