import { createDesktopHost } from "./host";

/** Runs before the application: it then finds a bridge on the window and takes the desktop for given. */
if (location.protocol.startsWith("http")) {
  window.desktopHost = createDesktopHost();
  window.api = window.desktopHost.api;
}
