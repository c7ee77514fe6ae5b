/** A browser that crashes forgets what local storage took in its last seconds. Answers how to crash later. */
export function forgetfulCrash(): () => void {
  const keys = Array.from({ length: localStorage.length }, (_, i) => localStorage.key(i)!);
  const remembered = keys.map((key) => [key, localStorage.getItem(key)!] as const);
  return () => {
    localStorage.clear();
    for (const [key, text] of remembered) localStorage.setItem(key, text);
  };
}
