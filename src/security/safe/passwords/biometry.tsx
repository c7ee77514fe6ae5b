import { Fingerprint, ScanFace } from "lucide-react";

/** What people call the check; the device names its kind. */
export function biometryName(biometryType: string | undefined, otherwise: string): string {
  if (biometryType === "faceid") return "Face ID";
  return biometryType === "touchid" ? "Touch ID" : otherwise;
}

export function BiometryIcon({ biometryType }: { biometryType: string | undefined }) {
  const Icon = biometryType === "faceid" ? ScanFace : Fingerprint;
  return <Icon className="size-5" strokeWidth={1.75} aria-hidden="true" />;
}
