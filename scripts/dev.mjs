/** npm run dev: the application with live reload. "?host=desktop" puts a stand-in for the desktop host in place. */
import { ensureInstalled, root } from "./project.mjs";

await ensureInstalled();
const { createServer } = await import("vite");
const server = await createServer({
  root,
  server: { port: Number(process.env.PORT || 5173), strictPort: true, host: "127.0.0.1" },
});
await server.listen();
server.printUrls();
