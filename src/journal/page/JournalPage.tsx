import { useEffect, useState } from "react";
import { useNavigate, useParams } from "react-router";
import { useLanguage } from "#/i18n/context";
import { Button } from "#/ui/Button";
import { useEntries } from "../entries/context";
import { blankFields, entryToStore, fieldsOfEntry } from "./state/fields";

/** The page of the routes "/journal" and "/journal/:id". */
export function JournalPage() {
  const { t } = useLanguage();
  const { id } = useParams();
  const navigate = useNavigate();
  const { entries, createEntry, updateEntry } = useEntries();
  const [fields, setFields] = useState(() => blankFields(3));

  const entry = entries.find((listed) => listed.id === id);
  useEffect(() => setFields(entry ? fieldsOfEntry(entry, 3) : blankFields(3)), [entry]);

  const save = async () => {
    const written = entryToStore(fields, "normal");
    const stored = id ? await updateEntry(id, written) : await createEntry(written);
    if (stored) await navigate(`/journal/${encodeURIComponent(stored.id)}`, { replace: true });
  };

  return (
    <main className="mx-auto flex min-h-dvh max-w-2xl flex-col gap-4 px-5 py-8">
      <input
        className="field text-page font-bold"
        aria-label={t("journal.titlePlaceholder")}
        placeholder={t("journal.titlePlaceholder")}
        maxLength={100}
        value={fields.title}
        onChange={(event) => setFields({ ...fields, title: event.target.value })}
      />
      <textarea
        className="field min-h-64 grow"
        aria-label={t("journal.contentPlaceholder")}
        placeholder={t("journal.contentPlaceholder")}
        value={fields.content}
        onChange={(event) => setFields({ ...fields, content: event.target.value })}
      />
      <Button onClick={() => void save()}>{t("journal.save")}</Button>
    </main>
  );
}
