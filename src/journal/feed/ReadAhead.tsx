import { useEffect } from "react";
import { useEntries } from "../entries/context";
import { forgetReadings, readAhead } from "./readings";

/** Reads the open journal for the search while nobody waits. Behind the lock screen nothing of it stays. */
export function ReadAhead() {
  const { entries } = useEntries();
  useEffect(() => readAhead(entries), [entries]);
  useEffect(() => forgetReadings, []);
  return null;
}
