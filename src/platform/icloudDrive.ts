import { registerPlugin } from "@capacitor/core";

export interface CloudFile {
  name: string;
  /** ISO text. */
  modifiedTime: string;
  size?: number;
  /** The cloud hasn't brought the file onto this device yet. */
  placeholder?: boolean;
}

interface Done {
  ok: boolean;
  error?: string;
}

type Read = Done & { data?: string };
type Listed = Done & { files?: CloudFile[] };
type Named = { name: string };

/**
 * The app's folder in iCloud Drive, with an area for backups and one for the sync; contents are base64.
 * Only the shell for Apple's phones has it: everywhere else each call fails.
 */
export interface ICloudDrive {
  available(): Promise<{ available: boolean; signedIn: boolean }>;
  list(): Promise<Listed>;
  write(file: Named & { data: string }): Promise<Done>;
  read(file: Named): Promise<Read>;
  delete(file: Named): Promise<Done>;
  syncList(): Promise<Listed>;
  syncRead(file: Named): Promise<Read>;
  syncWrite(file: Named & { data: string }): Promise<Done>;
  syncDelete(file: Named): Promise<Done>;
}

export const icloudDrive = registerPlugin<ICloudDrive>("ICloudDrive");
