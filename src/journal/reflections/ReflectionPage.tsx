import { Glow } from "#/frame/Glow";
import { LoadFailure } from "../page/LoadFailure";
import { MonthlyCheckForm } from "./MonthlyCheckForm";
import { useReflectionPage } from "./useReflectionPage";
import { WeeklyReflectionForm } from "./WeeklyReflectionForm";
import "./reflections.css";

/** The page of the routes below "/reflection". */
export function ReflectionPage() {
  const reflection = useReflectionPage();
  const { turn, loadState, content, previous, page } = reflection;
  if (loadState === "failed") return <LoadFailure onRetry={page.reload} />;
  if (loadState === "loading") {
    return (
      <main aria-busy="true" className="grid min-h-full animate-pulse place-items-center text-page">
        ⏳
      </main>
    );
  }
  return (
    <>
      <Glow />
      {content.__mode === "monthly" ? (
        <MonthlyCheckForm
          key={turn}
          reflection={reflection}
          content={content}
          previous={previous?.__mode === "monthly" ? previous : undefined}
        />
      ) : (
        <WeeklyReflectionForm
          key={turn}
          reflection={reflection}
          content={content}
          previous={previous?.__mode === "weekly" ? previous : undefined}
        />
      )}
    </>
  );
}
