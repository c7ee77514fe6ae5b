/** Answers the address of a picture on the web, trimmed, and the empty text for everything else. */
export function sanitizeImageUrl(value: unknown): string {
  if (typeof value !== "string") return "";
  const address = value.trim();
  if (/^(javascript|data|vbscript):/i.test(address)) {
    console.warn("⚠️ Blocked potentially malicious image URL:", address);
    return "";
  }
  const scheme = URL.canParse(address) ? new URL(address).protocol : "";
  return scheme === "https:" || scheme === "http:" ? address : "";
}
