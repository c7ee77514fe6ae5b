import { RefusedRequest, type Route } from "./route";

declare module "./data" {
  interface BackendTables {
    /** The newest pages for phones, entered when they are published. */
    bundle?: { version: string; url: string };
  }
}

export const BUNDLE_ROUTES: Record<string, Route> = {
  "GET /app-updates/quillaby/bundle-version": ({ data }) => {
    const { bundle } = data.tables;
    if (!bundle) throw new RefusedRequest(404, "No bundle");
    return { body: { version: bundle.version, url: bundle.url } };
  },
};
