/** Opens a page outside the journal, without access to our window. Only web addresses: the rest could run here. */
export function openOutside(address: string | undefined): void {
  if (address && /^https?:\/\//i.test(address)) window.open(address, "_blank", "noopener,noreferrer");
}
