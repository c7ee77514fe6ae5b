import {
  hasAvatar,
  isProfileEmpty,
  serializeProfile,
  type UserProfile,
  withAvatarOf,
} from "#/account/profileSync";
import { laterThan } from "#/lib/dates";
import type { UnlockedAchievement } from "#/settings/record";
import { readClosedRecord, STATE } from "./container";
import { type Cycle, writeClosedRecord } from "./cycle";
import { isoTime, readRecord, type SyncDevice } from "./device";

/** The small files beside the entries: achievements and points, the profile, the season identity. */

const GAMIFICATION = `${STATE}gami-`;
const PROFILE = `${STATE}profile`;
const SEASON_IDENTITY = `${STATE}season-identity`;

function deviceId({ records }: SyncDevice): string {
  const stored = records.read("qb_sync_device_id");
  if (stored) return stored;
  const id = crypto.randomUUID();
  records.write("qb_sync_device_id", id);
  return id;
}

const hasChanged = ({ listing, state }: Cycle, name: string) =>
  listing.has(name) && listing.get(name) !== state.remote[name];

const noteRead = ({ listing, state }: Cycle, name: string) => {
  state.remote[name] = listing.get(name) ?? "";
};

/** Each device has a file of its own, so the totals meet at the highest and the achievements at all of them. */
export async function syncGamificationState(cycle: Cycle): Promise<boolean> {
  const { device, icloud, key, listing, state, turn } = cycle;
  const { progress, records, tell } = device;
  const own = GAMIFICATION + deviceId(device);
  let changed = false;
  for (const name of listing.keys()) {
    if (!name.startsWith(GAMIFICATION) || name === own || !hasChanged(cycle, name)) continue;
    // Told to nobody, the achievements would be lost: the file waits until the journal is open.
    if (!progress.isHeard()) continue;
    const file = await readClosedRecord(icloud, key, name);
    if (file === null) continue;
    const { achievements, totalXP } = file ?? {};
    turn.goOn();
    if (Array.isArray(achievements) && achievements.length > 0) {
      tell("quillaby:achievements-pull", achievements as UnlockedAchievement[]);
      changed = true;
    }
    if (typeof totalXP === "number" && (await progress.raiseTotalXP(totalXP))) changed = true;
    noteRead(cycle, name);
  }

  const stored = readRecord<unknown>(records, "unlockedAchievements");
  const achievements = Array.isArray(stored) ? stored : [];
  const record = { v: 1, achievements, totalXP: await progress.totalXP() };
  const text = JSON.stringify(record);
  if (text !== state.gami && (await writeClosedRecord(cycle, own, record))) {
    state.gami = text;
    delete state.remote[own];
  }
  return changed;
}

interface ProfileFile {
  updatedAt: string;
  profile: Partial<UserProfile>;
}

/** Null when nothing can be read now. */
async function readProfileFile({ icloud, key }: Cycle): Promise<ProfileFile | undefined | null> {
  const file = await readClosedRecord(icloud, key, PROFILE);
  if (!file) return file;
  const { profile, updatedAt } = file;
  if (typeof profile !== "object" || profile === null || typeof updatedAt !== "string") return undefined;
  return { profile, updatedAt };
}

/** The later change wins, but a profile without a picture never takes one away. */
export async function syncProfileState(cycle: Cycle): Promise<boolean> {
  const { device, listing, state, turn } = cycle;
  const { records } = device;
  let local = await device.profile.read();
  if (local.partial) return false;
  let stamp = records.read("qb_profile_changed_at") ?? "";
  const setStamp = (time: string) => {
    stamp = time;
    records.write("qb_profile_changed_at", time);
  };
  const take = async (profile: Partial<UserProfile>) => {
    turn.goOn();
    await device.profile.apply(profile);
    local = { ...local, ...(JSON.parse(serializeProfile(profile)) as UserProfile) };
  };
  if (!stamp && !isProfileEmpty(local)) setStamp(isoTime(device));

  let taken = false;
  if (hasChanged(cycle, PROFILE)) {
    const file = await readProfileFile(cycle);
    if (file && file.updatedAt > stamp && serializeProfile(file.profile) !== serializeProfile(local)) {
      taken = true;
      if (!hasAvatar(file.profile) && hasAvatar(local)) {
        const merged = withAvatarOf(file.profile, local);
        if (serializeProfile(merged) !== serializeProfile(local)) await take(merged);
        setStamp(laterThan(file.updatedAt, isoTime(device)));
      } else {
        await take(file.profile);
        setStamp(file.updatedAt);
        state.profile = serializeProfile(local);
        state.profileAt = file.updatedAt;
      }
    }
    if (file !== null) noteRead(cycle, PROFILE);
  }

  if (serializeProfile(local) === state.profile || isProfileEmpty(local)) return taken;
  const there = await readProfileFile(cycle);
  if (there === null && listing.has(PROFILE)) return taken;
  // It came between: the next cycle takes it in.
  if (there && there.updatedAt > stamp && state.profileAt !== there.updatedAt) {
    delete state.remote[PROFILE];
    if (serializeProfile(there.profile) !== serializeProfile(local)) return taken;
  }
  if (there && hasAvatar(there.profile) && !hasAvatar(local)) await take(withAvatarOf(local, there.profile));
  if (!stamp || !state.profileAt || stamp <= state.profileAt) {
    setStamp(laterThan(state.profileAt ?? "", isoTime(device)));
  }
  const profile = JSON.parse(serializeProfile(local)) as UserProfile;
  if (await writeClosedRecord(cycle, PROFILE, { v: 1, updatedAt: stamp, profile })) {
    state.profile = serializeProfile(local);
    state.profileAt = stamp;
    delete state.remote[PROFILE];
  }
  return taken;
}

/** The identity under which more was reached is everybody's, but one that the account has given stays. */
export async function syncSeasonIdentityState(cycle: Cycle): Promise<boolean> {
  const { device, icloud, key, state, turn } = cycle;
  const { records, season } = device;
  let identity = await season.identity();
  if (!identity) return false;
  let adopted = false;
  if (records.read("qb_season_identity_source") !== "account" && hasChanged(cycle, SEASON_IDENTITY)) {
    const file = await readClosedRecord(icloud, key, SEASON_IDENTITY);
    const other = file?.identity;
    if (typeof other === "string" && other && other !== identity) {
      const [there, here] = await Promise.all([season.score(other), season.score(identity)]);
      if (there > here) {
        turn.goOn();
        records.write("qb_season_identity", other);
        device.tell("quillaby:season-identity-updated");
        identity = other;
        adopted = true;
      }
    }
    if (file !== null) noteRead(cycle, SEASON_IDENTITY);
  }
  if (identity !== state.seasonIdentity) {
    if (await writeClosedRecord(cycle, SEASON_IDENTITY, { v: 1, identity })) {
      state.seasonIdentity = identity;
      delete state.remote[SEASON_IDENTITY];
    }
  }
  return adopted;
}
