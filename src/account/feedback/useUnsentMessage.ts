import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import { holdWindow } from "#/frame/holdWindow";
import { FEEDBACK } from "#/lib/config";
import { errorName } from "#/lib/errorMessage";
import { isRecord } from "#/lib/isRecord";
import { createQueue } from "#/lib/queue";
import type { FeedbackType } from "./sendFeedbackReport";

const NAME = "unsentFeedback";
const inTurn = createQueue();
let latest: Unsent;
let writes = 0;

interface Unsent {
  type?: FeedbackType;
  message: string;
}

function readUnsent(value: unknown): Unsent {
  // Earlier versions kept only the words.
  const { type, message } = isRecord(value) ? value : { type: undefined, message: value };
  return {
    message: typeof message === "string" ? message : "",
    ...(typeof type === "string" && Object.hasOwn(FEEDBACK.TYPES, type) && { type: type as FeedbackType }),
  };
}

/** A desktop host closes what is kept there together with the journal. */
function keep(unsent: Unsent): void {
  latest = unsent;
  writes++;
  void inTurn(async () => {
    try {
      // A slow host gets only the last of many letters.
      if (unsent === latest) await api().secureSettings.set(NAME, unsent);
    } catch (error) {
      console.error("[Feedback] The unsent message couldn't be kept:", errorName(error));
    } finally {
      writes--;
    }
  });
}

/**
 * What is being written to the makers, and whether it is a wish. It outlives a closed window and a locked journal
 * until it is forgotten.
 */
export function useUnsentMessage(askedType?: FeedbackType) {
  const [unsent, show] = useState<Unsent>({ message: "", ...(askedType && { type: askedType }) });
  useEffect(() => {
    inTurn(() => api().secureSettings.get(NAME)).then(
      (value) => {
        const kept = readUnsent(value);
        if (kept.message)
          show((typed) => (typed.message ? typed : { ...kept, ...typed, message: kept.message }));
      },
      (error: unknown) => console.error("[Feedback] No unsent message can be read:", errorName(error)),
    );
    return holdWindow(
      () => writes > 0,
      () => inTurn(() => undefined),
    );
  }, []);
  return {
    type: unsent.type ?? "feedback",
    message: unsent.message,
    change: (patch: Partial<Unsent>) => {
      const changed = { ...unsent, ...patch };
      show(changed);
      // What was kept may still be on its way.
      if (changed.message || unsent.message) keep(changed);
    },
    forgetMessage: () => keep({ message: "" }),
  };
}
