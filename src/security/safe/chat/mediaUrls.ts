import { createContext, useCallback, useContext, useSyncExternalStore } from "react";
import { errorName } from "#/lib/errorMessage";
import type { ShownAttachment } from "../attachments/shown";
import { base64ToObjectUrl } from "./media";

/** An address to show, null when there is nothing to show, nothing while it is being read. */
export type MediaUrl = string | null | undefined;

interface Item {
  url: MediaUrl;
  isReading: boolean;
  viewers: Set<() => void>;
}

/** A device decrypts a few at once; more would only make each of them late. */
const AT_ONCE = 3;
/** So much may wait, readable, for somebody who scrolls back. */
const SPARE_BYTES = 60_000_000;

/**
 * The pictures, recordings and videos of an open chat: decrypted when somebody comes near them, the latest
 * wish first, and given back once they are far away.
 */
export function createMediaUrls() {
  const items = new Map<ShownAttachment, Item>();
  const wanted: ShownAttachment[] = [];
  const spare = new Set<ShownAttachment>();
  let reading = 0;

  const remove = (attachment: ShownAttachment) => {
    const url = items.get(attachment)?.url;
    if (url) URL.revokeObjectURL(url);
    items.delete(attachment);
    spare.delete(attachment);
  };

  const makeRoom = () => {
    let bytes = 0;
    for (const attachment of [...spare].reverse()) {
      bytes += attachment.size;
      if (bytes > SPARE_BYTES) remove(attachment);
    }
  };

  async function read(attachment: ShownAttachment, item: Item): Promise<void> {
    item.isReading = true;
    reading++;
    let url: MediaUrl = null;
    try {
      const base64 = await attachment.read();
      if (base64) url = base64ToObjectUrl(base64, attachment.name);
    } catch (error) {
      console.error("Failed to build object URL for WhatsApp attachment:", errorName(error));
    }
    reading--;
    // The chat was closed meanwhile.
    if (items.get(attachment) !== item) {
      if (url) URL.revokeObjectURL(url);
    } else {
      Object.assign(item, { url, isReading: false });
      for (const tell of item.viewers) tell();
      if (item.viewers.size === 0) {
        spare.add(attachment);
        makeRoom();
      }
    }
    readNext();
  }

  function readNext(): void {
    while (reading < AT_ONCE && wanted.length > 0) {
      const attachment = wanted.pop()!;
      const item = items.get(attachment);
      if (item && item.viewers.size > 0 && item.url === undefined && !item.isReading) {
        void read(attachment, item);
      }
    }
  }

  return {
    look: (attachment: ShownAttachment): MediaUrl => items.get(attachment)?.url,

    /** Wants the attachment from now on. `tell` hears when it is there. Answers how to let go of it. */
    want(attachment: ShownAttachment, tell: () => void): () => void {
      const item = items.get(attachment) ?? { url: undefined, isReading: false, viewers: new Set() };
      items.set(attachment, item);
      item.viewers.add(tell);
      spare.delete(attachment);
      wanted.push(attachment);
      readNext();
      return () => {
        item.viewers.delete(tell);
        if (item.viewers.size > 0 || items.get(attachment) !== item || item.isReading) return;
        if (item.url === undefined) items.delete(attachment);
        else spare.add(attachment);
        makeRoom();
      };
    },

    revokeAttachmentUrls(): void {
      for (const attachment of items.keys()) remove(attachment);
      wanted.length = 0;
    },
  };
}

export type MediaUrls = ReturnType<typeof createMediaUrls>;

export const MediaUrlsContext = createContext<MediaUrls | null>(null);

/** Gives out what an address shows or plays. */
export type SaveMedia = (name: string, url: string) => void;
export const SaveMediaContext = createContext<SaveMedia>(() => undefined);

const wantNothing = () => () => undefined;

/** The attachment's address as long as the view that asks stands on the page. */
export function useMediaUrl(attachment: ShownAttachment | undefined): MediaUrl {
  const urls = useContext(MediaUrlsContext);
  const subscribe = useCallback(
    (tell: () => void) => (urls && attachment ? urls.want(attachment, tell) : wantNothing()),
    [urls, attachment],
  );
  return useSyncExternalStore(subscribe, () => (urls && attachment ? urls.look(attachment) : null));
}
