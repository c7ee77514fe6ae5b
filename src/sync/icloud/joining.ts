import type { ICloudBridge } from "#/bridge/contract/backup";
import { listContainer, META, NOT_READY, readPlain, RESET, resetTime, writePlain } from "./container";
import type { Cycle } from "./cycle";
import type { SyncDevice } from "./device";
import { deriveSyncKey } from "./envelope";
import { fitsMeta, makeMeta, type Meta, openContainerKey, opensTexts, shareContainerKey } from "./password";
import { forgetExchanged, readConfig, storeSyncKeys, type SyncKeys, writeConfig } from "./records";
import { isResetting } from "./reset";

/** How a device comes to the container's key. `password.ts` says which passwords open it. */

const OTHER_PASSWORD = "PASSWORD_MISMATCH";

/** Joins the container, or begins it with this password. Answers why it can't. */
export async function joinContainer(
  device: SyncDevice,
  icloud: ICloudBridge,
  password: string,
): Promise<string | undefined> {
  const { records } = device;
  const own = await deriveSyncKey(password);
  const listing = await listContainer(icloud);
  const marker = readConfig(records) ? undefined : await readPlain(icloud, RESET);
  // Directly before it may be written: another device may be switching on, too.
  const meta = await readPlain(icloud, META);
  // What lies there unread may be another device's password: written over, its files would be lost.
  const isUnread = (file: unknown, name: string) => file === null && listing.has(name);
  if (isUnread(meta, META) || isUnread(marker, RESET) || isResetting(device, marker)) return NOT_READY;

  const container = (await openContainerKey(own, meta)) ?? own;
  const isChecked = await fitsMeta(container.key, meta);
  const fits = meta ? isChecked : await opensTexts(icloud, container.key, listing);
  if (fits === null) return NOT_READY;
  if (fits === false) return OTHER_PASSWORD;
  if (!isChecked && !(await writePlain(icloud, META, await makeMeta(container.key)))) {
    return "Failed to write sync metadata";
  }

  await storeSyncKeys(device, container === own ? { container } : { container, own });
  // Who joins after a reset keeps everything.
  const resetAt = resetTime(marker);
  if (resetAt) records.write("qb_icloud_sync_reset_ack", resetAt);
  writeConfig(records, { enabled: true });
  return undefined;
}

/** Who switches sync on before the container has arrived here begins one with a key of its own. */
export async function joinAnew(
  road: Pick<Cycle, "device" | "icloud" | "listing" | "turn">,
  before: SyncKeys,
  meta: Meta,
): Promise<SyncKeys> {
  const { device, turn } = road;
  const own = before.own ?? before.container;
  // The others may know only the password with which it began here.
  const container = (await openContainerKey(own, meta)) ?? (await openContainerKey(before.container, meta));
  if (!container) throw new Error(OTHER_PASSWORD);
  // Whoever had joined this one comes along.
  await shareContainerKey(road, { container, own: before.container }, meta);
  turn.goOn();
  // Nobody else can read what went out until now. With the right key, a page that died here wouldn't know.
  forgetExchanged(device.records);
  writeConfig(device.records, { enabled: true });
  await storeSyncKeys(device, { container, own });
  return { container, own };
}
