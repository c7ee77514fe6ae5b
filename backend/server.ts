import { createReadStream } from "node:fs";
import { stat } from "node:fs/promises";
import { createServer, type IncomingMessage, type Server, type ServerResponse } from "node:http";
import { extname, join, normalize } from "node:path";
import { type BackendData, openData } from "./data";
import { RefusedRequest, type RouteAnswer } from "./route";
import { decodePath, findRoute, ROUTES } from "./routes";

const BODY_BYTES = 100_000;
/** An own avatar of 2 MB, written as text, or 800 lines of 2,000 letters. */
const LARGE_BODY_BYTES = 5_000_000;
const LARGE_BODIES = new Set(["PUT /account/profile", "POST /logs/submit"]);
/** Ours have five levels at most; what can't be written again would end all saving. */
const BODY_LEVELS = 10;

const TYPES: Record<string, string> = {
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript",
  ".css": "text/css",
  ".json": "application/json",
  ".svg": "image/svg+xml",
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".webp": "image/webp",
  ".woff2": "font/woff2",
  ".wasm": "application/wasm",
};

const isDeeperThan = (levels: number, value: unknown): boolean =>
  typeof value === "object" &&
  value !== null &&
  (levels === 0 || Object.values(value).some((inner) => isDeeperThan(levels - 1, inner)));

async function readBody(request: IncomingMessage): Promise<Record<string, unknown>> {
  const { method = "GET", url = "", headers } = request;
  // A browser lets other websites send forms and texts to this machine, but no JSON.
  if (method !== "GET" && !/^application\/json\s*(;|$)/i.test(headers["content-type"] ?? ""))
    throw new RefusedRequest(415, "Invalid request");
  const limit = LARGE_BODIES.has(`${method} ${url}`) ? LARGE_BODY_BYTES : BODY_BYTES;
  const chunks: Buffer[] = [];
  let size = 0;
  // Read to its end, or the sender would hear nothing of the refusal.
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length;
    if (size <= limit) chunks.push(chunk);
  }
  if (size > limit) throw new RefusedRequest(413, "Request too large");
  if (size === 0) return {};
  try {
    const body: unknown = JSON.parse(Buffer.concat(chunks).toString("utf8"));
    if (typeof body === "object" && body !== null && !Array.isArray(body) && !isDeeperThan(BODY_LEVELS, body))
      return body as Record<string, unknown>;
  } catch {
    // Answered below.
  }
  throw new RefusedRequest(400, "Invalid request");
}

/** Answers a request to the online service; false when it isn't one. */
export async function answerBackend(
  currentData: () => BackendData,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<boolean> {
  const { pathname, searchParams } = new URL(request.url ?? "/", "http://localhost");
  const found = findRoute(ROUTES, request.method ?? "GET", pathname);
  if (!found) return false;
  let answer: RouteAnswer;
  try {
    const body = await readBody(request);
    answer = await found.route({
      params: found.params,
      query: searchParams,
      headers: request.headers as Record<string, string | undefined>,
      token: request.headers.authorization?.match(/^Bearer (.+)$/)?.[1],
      body,
      data: currentData(),
    });
  } catch (error) {
    if (!(error instanceof RefusedRequest)) console.error(error);
    const [status, text] =
      error instanceof RefusedRequest ? [error.status, error.message] : [500, "Server error"];
    answer = { status, body: { success: false, error: text } };
  }
  sendJson(response, answer);
  return true;
}

function sendJson(response: ServerResponse, { status = 200, body }: RouteAnswer): void {
  response.writeHead(status, { "Content-Type": "application/json", "Cache-Control": "no-store" });
  response.end(JSON.stringify(body));
}

async function sendPage(
  folder: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<boolean> {
  if (request.method !== "GET" && request.method !== "HEAD") return false;
  const path = decodePath(new URL(request.url ?? "/", "http://localhost").pathname);
  // Normalised from the root on, ".." can't leave the folder.
  const file = join(folder, normalize(path === "/" ? "/index.html" : path));
  const size = await stat(file).then(
    (info) => (info.isFile() ? info.size : undefined),
    () => undefined,
  );
  if (size === undefined) return false;
  response.writeHead(200, {
    "Content-Type": TYPES[extname(file)] ?? "application/octet-stream",
    "Content-Length": size,
    // Built files carry their content's hash in the name; the rest may change with each build.
    "Cache-Control": path.startsWith("/assets/") ? "max-age=31536000, immutable" : "no-cache",
  });
  if (request.method === "HEAD") response.end();
  else
    createReadStream(file)
      .on("error", () => response.destroy())
      .pipe(response);
  return true;
}

export interface ServerOptions {
  /** 0 takes any free port. */
  port: number;
  pages: string;
  dataFile: string;
}

/** Serves the application and the local backend, to this machine only. Rejects when the port is taken. */
export async function startServer({ port, pages, dataFile }: ServerOptions): Promise<Server> {
  const currentData = await openData(dataFile);
  const answer = async (request: IncomingMessage, response: ServerResponse) => {
    if (await sendPage(pages, request, response)) return;
    if (await answerBackend(currentData, request, response)) return;
    sendJson(response, { status: 404, body: { success: false, error: "Not found" } });
  };
  const server = createServer((request, response) => {
    answer(request, response).catch((error: unknown) => {
      console.error(error);
      response.destroy();
    });
  });
  await new Promise<void>((resolve, reject) => {
    server.once("error", reject);
    server.listen(port, "127.0.0.1", resolve);
  });
  return server;
}
