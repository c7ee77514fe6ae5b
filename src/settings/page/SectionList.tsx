import type { SettingsCategory } from "./categories";
import { useSettingsPage } from "./context";
import { Rows } from "./rows";

/** Every category below the other; the cloud backups come first, without a heading. */
export function SectionList({ categories }: { categories: readonly SettingsCategory[] }) {
  const clouds = categories.filter(({ isCloud }) => isCloud);
  return (
    <div className="flex flex-col gap-8">
      {clouds.length > 0 && (
        <div className="card p-5">
          <Rows>{clouds.map(({ id, Content }) => Content && <Content key={id} />)}</Rows>
        </div>
      )}
      {categories
        .filter((category) => !clouds.includes(category))
        .map((category) => (
          <Section key={category.id} {...category} />
        ))}
    </div>
  );
}

function Section({ id, Icon, ink, title, Content, tourTarget, isBare }: SettingsCategory) {
  const { texts, pageTexts } = useSettingsPage();
  const headingId = `settings-${id}`;
  return (
    <section aria-labelledby={headingId} data-section={id} data-tour={tourTarget}>
      <h2 id={headingId} className="mb-3 flex items-center gap-3 hyphens-auto wrap-anywhere">
        <Icon className={`size-6 shrink-0 ${ink}`} />
        {title(texts, pageTexts)}
      </h2>
      {Content &&
        (isBare ? (
          <Content />
        ) : (
          <div className="card p-5">
            <Content />
          </div>
        ))}
    </section>
  );
}
