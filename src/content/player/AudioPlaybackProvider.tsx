import { type ReactNode, useEffect, useMemo, useState } from "react";
import { useStore } from "#/lib/store";
import { createAudioPlayer } from "./audioPlayer";
import { AudioPlaybackContext } from "./context";

export function AudioPlaybackProvider({ children }: { children: ReactNode }) {
  const [player] = useState(createAudioPlayer);
  const state = useStore(player.state);
  useEffect(() => () => player.release(), [player]);
  const value = useMemo(() => ({ ...state, ...player.operations }), [state, player]);
  return <AudioPlaybackContext value={value}>{children}</AudioPlaybackContext>;
}
