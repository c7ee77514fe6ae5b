import { useState } from "react";

const GLOW_MS = 700;

export interface ClickGlow {
  mark: (id: string) => void;
  /** The classes of the control with this id. */
  classOf: (id: string) => string;
}

/** One control at a time answers a click with a short glow. */
export function useClickGlow(): ClickGlow {
  const [glowing, setGlowing] = useState<string>();
  return {
    mark: (id) => {
      setGlowing(id);
      setTimeout(() => setGlowing(undefined), GLOW_MS);
    },
    classOf: (id) => `nav-btn-click-glow${id === glowing ? " animating" : ""}`,
  };
}
