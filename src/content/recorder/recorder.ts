import { api } from "#/bridge/api";
import { sendWindowEvent } from "#/lib/events";
import { type MicrophoneRecording, recordMicrophone } from "#/platform/microphone";

export interface RecorderState {
  isRecording: boolean;
  /** The microphone is being opened. */
  recordingStarting: boolean;
  recordingPaused: boolean;
  recordingSeconds: number;
}

export const RECORDER_AT_REST: RecorderState = {
  isRecording: false,
  recordingStarting: false,
  recordingPaused: false,
  recordingSeconds: 0,
};

/** The automatic lock waits while somebody speaks; a desktop host is told, too. */
function announce(isRecording: boolean): void {
  void Promise.resolve(api().recording.setActive(isRecording)).catch(() => undefined);
  sendWindowEvent("recording:stateChange", { isRecording });
}

/**
 * The voice recorder of one place. Whatever ends a recording, the microphone is released. `onLost` hears that the
 * microphone has gone while somebody speaks: what was said until then waits for `stop`.
 */
export function createRecorder(
  onChange: (state: RecorderState) => void,
  onLost: () => void,
  openMicrophone: () => Promise<MicrophoneRecording> = recordMicrophone,
) {
  let state = RECORDER_AT_REST;
  let recording: MicrophoneRecording | undefined;
  let clock: ReturnType<typeof setInterval> | undefined;
  /** Grows with each end: a microphone that opens after it isn't wanted any more. */
  let ends = 0;

  function set(patch: Partial<RecorderState>): void {
    state = { ...state, ...patch };
    onChange(state);
  }

  const stopClock = () => clearInterval(clock);
  function runClock(): void {
    stopClock();
    clock = setInterval(() => set({ recordingSeconds: state.recordingSeconds + 1 }), 1000);
  }

  function rest(): void {
    stopClock();
    recording = undefined;
    set(RECORDER_AT_REST);
    announce(false);
  }

  return {
    async start(): Promise<void> {
      if (state.isRecording || state.recordingStarting) return;
      const begun = ends;
      set({ recordingStarting: true });
      announce(true);
      try {
        const opened = await openMicrophone();
        if (ends !== begun) return opened.cancel();
        recording = opened;
        set({ ...RECORDER_AT_REST, isRecording: true });
        runClock();
        void opened.ended.then(() => recording === opened && onLost());
      } catch (error) {
        console.error("Recording error:", error);
        if (ends === begun) rest();
      }
    },

    pause(): void {
      if (!recording || state.recordingPaused) return;
      recording.pause();
      stopClock();
      set({ recordingPaused: true });
    },

    resume(): void {
      if (!recording || !state.recordingPaused) return;
      recording.resume();
      set({ recordingPaused: false });
      runClock();
    },

    /** Ends the recording and answers it; nothing when none ran or nobody spoke. */
    async stop(): Promise<Blob | undefined> {
      const stopping = recording;
      if (!stopping) {
        this.cancel();
        return undefined;
      }
      recording = undefined;
      stopClock();
      ends++;
      try {
        const sound = await stopping.stop();
        if (sound.size > 0) return sound;
        console.warn("Recorded blob is empty");
        return undefined;
      } finally {
        rest();
      }
    },

    cancel(): void {
      if (!recording && !state.recordingStarting) return;
      ends++;
      try {
        recording?.cancel();
      } catch (error) {
        console.error("Error cancelling recording:", error);
      }
      rest();
    },
  };
}
