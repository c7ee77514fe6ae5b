import { vi } from "vitest";

export interface OutsideService {
  answer(url: URL, options?: RequestInit): Response | undefined;
}

/** Requests to these services reach their stand-ins; only this machine is asked for real. */
export function standInFor(...services: OutsideService[]) {
  const real = globalThis.fetch;
  return vi.spyOn(globalThis, "fetch").mockImplementation(async (address, options) => {
    const url = new URL(address as string);
    for (const service of services) {
      const answer = service.answer(url, options);
      if (answer) return answer;
    }
    if (url.hostname !== "127.0.0.1") throw new TypeError(`Nobody stands in for ${url.hostname}`);
    return real(address, options);
  });
}
