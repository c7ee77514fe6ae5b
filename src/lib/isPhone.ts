/** True in the phone shell and in a plain browser, where the journal keeps its own data. */
export function isPhone(): boolean {
  return document.body.classList.contains("mobile-web");
}
