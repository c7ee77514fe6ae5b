import { useCallback, useEffect, useMemo, useRef, useState } from "react";
import type { MusicStatus } from "#/bridge/contract/services";
import { useInterval } from "#/lib/useInterval";
import type { LinkedTrack } from "../linkedTrack";

/** What the clients of all services have in common, as loosely as devices answer them. */
interface MusicClient {
  getStatus: () => Promise<MusicStatus>;
  connect: () => Promise<unknown>;
  disconnect: () => Promise<unknown>;
}

export interface MusicServiceOptions<Client> {
  label: string;
  /** Read at each call; nothing on a device that lacks the service. */
  client: () => Client | undefined;
  pollMs: number;
  /** Says why connecting failed when the service doesn't. */
  connectError: string;
  /** Needs nobody's account: a catalogue call connects by itself, and the status needs no second question. */
  connectsItself?: boolean;
}

/** Asks the service a catalogue question; failures and a missing connection give `none`. */
export type AskService<Client> = <T>(
  what: string,
  none: T,
  ask: (client: Client) => Promise<T>,
) => Promise<T>;

const OFF: MusicStatus = { connected: false };

/** Connection and questions of one music service. The options must be constant. */
export function useMusicService<Client extends MusicClient>({
  label,
  client,
  pollMs,
  connectError,
  connectsItself = false,
}: MusicServiceOptions<Client>) {
  const [status, setStatus] = useState(OFF);
  const [loading, setLoading] = useState(true);
  /** The status as it stands now, for calls that began before it was drawn. */
  const isConnected = useRef(false);

  const show = useCallback((next: MusicStatus) => {
    isConnected.current = next.connected;
    setStatus(next);
  }, []);

  const refreshStatus = useCallback(async () => {
    try {
      const answer = await client()?.getStatus();
      show(answer?.connected ? answer : { ...answer, connected: false });
    } catch (error) {
      console.error(`Failed to get ${label} status:`, error);
      show(OFF);
    } finally {
      setLoading(false);
    }
  }, [client, label, show]);

  const connect = useCallback(async () => {
    const service = client();
    if (!service) throw new Error(`${label} API not available`);
    setLoading(true);
    try {
      // Some devices answer a plain `false`.
      const answer = (await service.connect()) as { success?: boolean; error?: string } | boolean | undefined;
      const result = typeof answer === "object" ? answer : {};
      if (!result.success) throw new Error(result.error || connectError);
      if (connectsItself) show({ connected: true, mode: "client_credentials" });
      else await refreshStatus();
    } catch (error) {
      console.error(`Failed to connect to ${label}:`, error);
      throw error;
    } finally {
      setLoading(false);
    }
  }, [client, connectError, connectsItself, label, refreshStatus, show]);

  const disconnect = useCallback(async () => {
    try {
      const service = client();
      if (!service) return;
      await service.disconnect();
      show(OFF);
    } catch (error) {
      console.error(`Failed to disconnect from ${label}:`, error);
      throw error;
    }
  }, [client, label, show]);

  const ask = useCallback<AskService<Client>>(
    async (what, none, question) => {
      const service = client();
      if (!service || (!isConnected.current && !connectsItself)) return none;
      try {
        if (!isConnected.current) await connect();
      } catch {
        return none;
      }
      try {
        return await question(service);
      } catch (error) {
        console.error(`Failed to ${what}:`, error);
        return none;
      }
    },
    [client, connect, connectsItself],
  );

  useEffect(() => void refreshStatus(), [refreshStatus]);
  useInterval(() => void refreshStatus(), pollMs);

  return useMemo(
    () => ({ status, loading, connect, disconnect, refreshStatus, ask }),
    [status, loading, connect, disconnect, refreshStatus, ask],
  );
}

/** A list or a song, only when the service says that the call worked. */
export const tracksOf = (answer: { success?: boolean; tracks?: LinkedTrack[] }): LinkedTrack[] =>
  (answer.success && answer.tracks) || [];
export const trackOf = (answer?: { success?: boolean; track?: LinkedTrack | null }): LinkedTrack | null =>
  (answer?.success && answer.track) || null;
