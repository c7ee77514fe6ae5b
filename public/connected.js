// Tells the journal that opened this window, and nobody else, what the service answered.
const { origin, href } = location;
for (const journal of new Set([origin, origin.replace("//127.0.0.1", "//localhost")])) {
  window.opener?.postMessage(href, journal);
}
