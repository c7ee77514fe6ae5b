/** The version of these pages; the newest release notes carry the same. */
export const APP_VERSION = "0.4.8-beta.8";
