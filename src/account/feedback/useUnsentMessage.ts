import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import { holdWindow } from "#/frame/holdWindow";
import { errorName } from "#/lib/errorMessage";
import { createQueue } from "#/lib/queue";

const NAME = "unsentFeedback";
const inTurn = createQueue();
let latest = "";
let writes = 0;

/** A desktop host closes what is kept there together with the journal. */
function keep(message: string): void {
  latest = message;
  writes++;
  void inTurn(async () => {
    try {
      // A slow host gets only the last of many letters.
      if (message === latest) await api().secureSettings.set(NAME, message);
    } catch (error) {
      console.error("[Feedback] The unsent message couldn't be kept:", errorName(error));
    } finally {
      writes--;
    }
  });
}

/** What is being written to the makers. It outlives a closed window and a locked journal until it is forgotten. */
export function useUnsentMessage() {
  const [message, show] = useState("");
  useEffect(() => {
    inTurn(() => api().secureSettings.get(NAME)).then(
      (kept) => typeof kept === "string" && show((typed) => typed || kept),
      (error: unknown) => console.error("[Feedback] No unsent message can be read:", errorName(error)),
    );
    return holdWindow(
      () => writes > 0,
      () => inTurn(() => undefined),
    );
  }, []);
  return {
    message,
    setMessage: (typed: string) => {
      show(typed);
      keep(typed);
    },
    forgetMessage: () => keep(""),
  };
}
