import { useState } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { RichTextEditor } from "#/content/editor/RichTextEditor";
import { LanguageContext } from "#/i18n/context";
import type { Translate } from "#/i18n/texts";
import { translate } from "#/i18n/translate";
import "#/ui/styles.css";

const english = {
  lang: "en" as const,
  setLang: async () => undefined,
  t: ((key: never) => translate("en", key)) as Translate,
};

export interface OpenEditor {
  /** Begins another text; answers the surface that it stands on. */
  show: (html: string) => HTMLElement;
  /** What the owner has been told last. */
  told: () => string;
}

/** The editor alone on a page, with an owner who keeps what it tells. */
export function openEditor(): OpenEditor {
  let turn = 0;
  let told = "";
  let setText: (text: string) => void;
  function Owner({ first }: { first: string }) {
    const [text, keep] = useState(first);
    [told, setText] = [text, keep];
    return (
      <RichTextEditor
        value={text}
        onChange={setText}
        placeholder="Write"
        disabled={false}
        alwaysShowToolbar
      />
    );
  }
  const box = document.createElement("div");
  box.style.cssText = "width: 800px; margin: 20px";
  document.body.append(box);
  const root = createRoot(box);
  return {
    show: (html) => {
      turn += 1;
      flushSync(() =>
        root.render(
          <LanguageContext value={english}>
            <Owner key={turn} first={html} />
          </LanguageContext>,
        ),
      );
      return box.querySelector<HTMLElement>("[role=textbox]")!;
    },
    told: () => told,
  };
}
