import { api } from "#/bridge/api";
import { isPhone } from "#/lib/isPhone";
import { leaveFor } from "./leaveFor";

/** A desktop host gives the Safe a window of its own; everywhere else it takes the journal's place. */
export async function openSafe(): Promise<void> {
  if (isPhone()) return leaveFor("/safe");
  try {
    await api().safe.openWindow();
  } catch (error) {
    console.error("Failed to open safe window:", error);
  }
}
