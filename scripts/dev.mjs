/** npm run dev: the application with live reload. "?host=desktop" puts a stand-in for the desktop host in place. */
import { join } from "node:path";
import { ensureInstalled, readPort, root, takePlace } from "./project.mjs";

let port;
try {
  port = readPort(5173);
  await ensureInstalled();
  await takePlace(port, process.env.QUILLABY_DATA ?? join(root, ".data", "dev.json"), "npm run dev");
  const { createServer } = await import("vite");
  const server = await createServer({ root, server: { port, strictPort: true, host: "127.0.0.1" } });
  await server.listen();
  // Always the same one: the browser keeps a journal by its address.
  console.log(`Quillaby is at http://localhost:${port}`);
} catch (error) {
  const isTaken = error.code === "EADDRINUSE";
  console.error(isTaken ? `Port ${port} is taken. Another one: PORT=${port + 1} npm run dev` : error.message);
  process.exit(1);
}
