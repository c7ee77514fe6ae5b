import { root } from "./project.mjs";

/** The stand-in for the desktop host as one script, to run before the application. */
export async function buildDesktopHost() {
  const { build } = await import("vite");
  const result = await build({
    root,
    configFile: false,
    logLevel: "warn",
    publicDir: false,
    envPrefix: "QUILLABY_",
    resolve: { tsconfigPaths: true },
    build: {
      write: false,
      lib: { entry: "tests/desktop-host/install.ts", formats: ["iife"], name: "desktopHostScript" },
    },
  });
  const [output] = Array.isArray(result) ? result : [result];
  if (!output || !("output" in output)) throw new Error("The desktop host wasn't built");
  return output.output[0].code;
}
