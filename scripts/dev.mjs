/** npm run dev: the application with live reload. "?host=desktop" puts a stand-in for the desktop host in place. */
import { ensureInstalled, readPort, root } from "./project.mjs";

try {
  const port = readPort(5173);
  await ensureInstalled();
  const { createServer } = await import("vite");
  const server = await createServer({ root, server: { port, strictPort: true, host: "127.0.0.1" } });
  await server.listen();
  // Always the same one: the browser keeps a journal by its address.
  console.log(`Quillaby is at http://localhost:${port}`);
} catch (error) {
  const isTaken = /port \d+ is already in use/i.test(error.message);
  console.error(isTaken ? `${error.message}. Another one: PORT=5174 npm run dev` : error.message);
  process.exit(1);
}
