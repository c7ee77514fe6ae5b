import type { ICloudBridge } from "#/bridge/contract/backup";
import {
  listContainer,
  META,
  NOT_READY,
  readArrived,
  readPlain,
  RESET,
  resetTime,
  writePlain,
} from "./container";
import type { Cycle } from "./cycle";
import { isoTime, type SyncDevice } from "./device";
import { deriveSyncKey, isSameKey, type SyncKey } from "./envelope";
import {
  fitsMeta,
  makeMeta,
  type Meta,
  type MetaFiles,
  openContainerKey,
  opensTexts,
  readMeta,
  shareContainerKey,
} from "./password";
import {
  forgetExchanged,
  readConfig,
  readState,
  storeSyncKeys,
  type SyncKeys,
  writeConfig,
  writeState,
} from "./records";
import { isResetting } from "./reset";

/** How a device comes to the container's key. `password.ts` says which passwords open it. */

const OTHER_PASSWORD = "PASSWORD_MISMATCH";

type Road = Pick<Cycle, "device" | "icloud" | "listing" | "turn">;

/** Joins the container, or begins it with this password. Answers why it can't. */
export async function joinContainer(
  device: SyncDevice,
  icloud: ICloudBridge,
  password: string,
): Promise<string | undefined> {
  const { records } = device;
  const own = await deriveSyncKey(password);
  const listing = await listContainer(icloud);
  const marker = readConfig(records) ? undefined : await readArrived(icloud, listing, RESET);
  if (isResetting(device, marker)) return NOT_READY;
  // Directly before it may be written: another device may be switching on, too.
  const { meta } = await readMeta(icloud, listing);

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
  // Set up from another phone's backup, this one would go on under its name.
  records.remove("qb_sync_device_id");
  writeConfig(records, { enabled: true });
  return undefined;
}

/**
 * On a new phone that was set up from another one's backup, sync is on without its key. The journal's passwords bring
 * it back. They never begin a container: the one of the others may only not have arrived here yet.
 */
export async function findKeyAgain(
  { device, icloud, listing, turn }: Road,
  passwords: SyncKeys,
  meta: Meta,
  marker: Awaited<ReturnType<typeof readPlain>>,
): Promise<SyncKeys> {
  const { records } = device;
  const own = passwords.own ?? passwords.container;
  const hasCheck = (await fitsMeta(own.key, meta)) !== undefined;
  let container: SyncKey | undefined;
  for (const each of new Set([own, passwords.container])) {
    container ??= await openContainerKey(each, meta);
    if (!container && !hasCheck && (await opensTexts(icloud, each.key, listing))) container = each;
  }
  if (isResetting(device, marker) || (!container && !hasCheck)) throw new Error(NOT_READY);
  if (!container) throw new Error(OTHER_PASSWORD);

  turn.goOn();
  const [now, resetAt] = [isoTime(device), resetTime(marker) ?? ""];
  const state = readState(records);
  // What only the other phone has read may still be on its way here.
  for (const name of Object.keys(state.remote)) if (!listing.has(name)) delete state.remote[name];
  writeState(records, { ...state, cameBackAt: now > resetAt ? now : resetAt });
  // The other phone goes on under that name, and nobody reads the file of their own.
  records.remove("qb_sync_device_id");
  const keys = isSameKey(container, own) ? { container } : { container, own };
  await storeSyncKeys(device, keys);
  turn.goOn();
  writeConfig(records, { ...readConfig(records), enabled: true, lacksKey: undefined });
  return keys;
}

/** Who switches sync on before the container has arrived here begins one with a key of its own. */
export async function joinAnew(road: Road, before: SyncKeys, files: MetaFiles): Promise<SyncKeys> {
  const { device, turn } = road;
  const own = before.own ?? before.container;
  const byOwn = await openContainerKey(own, files.meta);
  // The others may know only the password with which it began here.
  const container = byOwn ?? (await openContainerKey(before.container, files.meta));
  if (!container) throw new Error(OTHER_PASSWORD);
  // Whoever had joined this one comes along.
  await shareContainerKey(road, { container, own: byOwn ? before.container : own }, files);
  turn.goOn();
  // Nobody else can read what went out until now. With the right key, a page that died here wouldn't know.
  forgetExchanged(device.records);
  writeConfig(device.records, { enabled: true });
  await storeSyncKeys(device, { container, own });
  return { container, own };
}
