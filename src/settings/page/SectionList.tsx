import type { SettingsCategory } from "./categories";
import { useSettingsPage } from "./context";

/** Every category below the other. */
export function SectionList({ categories }: { categories: readonly SettingsCategory[] }) {
  return (
    <div className="flex flex-col gap-8">
      {categories.map((category) => (
        <Section key={category.id} {...category} />
      ))}
    </div>
  );
}

function Section({ id, Icon, ink, title, Content, tourTarget }: SettingsCategory) {
  const { texts, pageTexts } = useSettingsPage();
  const headingId = `settings-${id}`;
  return (
    <section aria-labelledby={headingId} data-section={id} data-tour={tourTarget}>
      <h2 id={headingId} className="mb-3 flex items-center gap-3 hyphens-auto wrap-anywhere">
        <Icon className={`size-6 shrink-0 ${ink}`} />
        {title(texts, pageTexts)}
      </h2>
      <div className="card p-5">{Content && <Content />}</div>
    </section>
  );
}
