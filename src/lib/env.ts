/** The settings that the build was made with (`.env`, `.env.local`); empty when one isn't given. */
const env: Partial<Record<string, string>> = import.meta.env;

export type BuildSetting =
  | "BACKEND_URL"
  | "MAP_TILES_DARK"
  | "MAP_TILES_LIGHT"
  | "MAP_TILES_PLAIN"
  | "PLACE_SEARCH_URL"
  | "PLACE_SEARCH_EMAIL"
  | "MAPBOX_URL"
  | "MAPBOX_TOKEN"
  | "FEEDBACK_WEBHOOK"
  | "RELEASES_OWNER"
  | "RELEASES_REPO"
  | "RELEASES_PAGE"
  | "PRODUCT_ADDRESS"
  | "CONTACT_ADDRESS"
  | "DEBUG_PASSWORD_DIGEST"
  | "SPOTIFY_CLIENT_ID"
  | "GOOGLE_CLIENT_ID"
  | "SAFE_KEY"
  | "SAFE_EARLIER_KEYS";

export const buildSetting = (name: BuildSetting): string => env[`QUILLABY_${name}`] ?? "";
