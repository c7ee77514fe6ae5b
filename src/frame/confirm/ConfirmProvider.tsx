/*
 * Keeps the unanswered questions as a stack in state and shows the last one. `confirm` puts a
 * question on top and returns its promise; an answer settles that promise and takes the question
 * off. With First and then Second asked, Second shows, and its answer leaves [First].
 */
import { type ReactNode, useCallback, useMemo, useState } from "react";
import { type Confirm, ConfirmContext, type ConfirmOptions } from "./context";
import { ConfirmModal } from "./ConfirmModal";

interface Question {
  id: number;
  options: ConfirmOptions;
  answer: (yes: boolean) => void;
}

/**
 * Counts on for the whole module; as the modal's `key`, a fresh id gives each question a modal of
 * its own.
 */
let count = 0;

/** The one yes-or-no dialog. A question asked while another waits shows first; then the earlier one is back. */
export function ConfirmProvider({ children }: { children: ReactNode }) {
  const [questions, setQuestions] = useState<readonly Question[]>([]);
  const question = questions.at(-1);

  const confirm = useCallback<Confirm>(
    (options) =>
      new Promise((answer) => {
        console.info("ConfirmProvider: asked", options.title);
        const asked = { id: ++count, options, answer };
        setQuestions((waiting) => [...waiting, asked]);
      }),
    [],
  );
  const answerWith = (yes: boolean) => () => {
    if (!question) return;
    console.info("ConfirmProvider: answered", yes);
    question.answer(yes);
    // Removes by identity, so a question asked in the meantime stays.
    setQuestions((waiting) => waiting.filter((other) => other !== question));
  };

  const value = useMemo(() => ({ confirm }), [confirm]);
  return (
    <ConfirmContext value={value}>
      {children}
      <ConfirmModal
        key={question?.id}
        isOpen={question !== undefined}
        {...question?.options}
        onConfirm={answerWith(true)}
        onCancel={answerWith(false)}
        onPutAway={() => {
          question?.options.onPutAway?.();
          answerWith(false)();
        }}
      />
    </ConfirmContext>
  );
}
