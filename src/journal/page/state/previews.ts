import { base64ToBytes } from "#/lib/bytes";
import { onWindowEvent } from "#/lib/events";
import { readMedia } from "#/sync/icloud/readMedia";
import type { EntryMediaItem } from "../../entry";

type Previews = Partial<Record<string, string>>;

function addressOf({ type, mime }: EntryMediaItem, base64: string): string {
  if (type === "image") return `data:${mime || "image/png"};base64,${base64}`;
  const soundMime = (mime || "audio/webm").split(";")[0] ?? "";
  try {
    return URL.createObjectURL(new Blob([base64ToBytes(base64)], { type: soundMime }));
  } catch {
    return `data:${soundMime};base64,${base64}`;
  }
}

const release = (address = "") => {
  if (address.startsWith("blob:")) URL.revokeObjectURL(address);
};

/** Displayable addresses for the attachments on the page. Each file is read once. */
export function createPreviews(onChange: (previews: Previews) => void) {
  let previews: Previews = {};
  let shown: readonly EntryMediaItem[] = [];
  const loading = new Set<string>();
  let stopWaiting: (() => void) | undefined;

  const isShown = (path: string) => shown.some((item) => item.path === path);

  function add(path: string, address: string): void {
    if (!isShown(path) || previews[path]) return release(address);
    previews = { ...previews, [path]: address };
    onChange(previews);
  }

  async function load(item: EntryMediaItem): Promise<void> {
    loading.add(item.path);
    try {
      const base64 = await readMedia(item.path);
      if (base64) add(item.path, addressOf(item, base64));
    } catch (error) {
      console.error("Error loading preview for", item.path, error);
      // It may come to this device later than its entry.
      if (isShown(item.path)) stopWaiting ??= onWindowEvent("quillaby:entries-synced", loadMissing);
    } finally {
      loading.delete(item.path);
    }
  }

  function loadMissing(): void {
    for (const item of shown) {
      if (!previews[item.path] && !loading.has(item.path)) void load(item);
    }
  }

  return {
    add,
    show(media: readonly EntryMediaItem[]): void {
      if (media === shown) return;
      shown = media;
      stopWaiting?.();
      stopWaiting = undefined;
      const gone = Object.keys(previews).filter((path) => !isShown(path));
      if (gone.length > 0) {
        for (const path of gone) release(previews[path]);
        previews = Object.fromEntries(Object.entries(previews).filter(([path]) => isShown(path)));
        onChange(previews);
      }
      loadMissing();
    },
  };
}
