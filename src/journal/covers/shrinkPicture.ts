let worker: Worker | undefined;

/**
 * A picture of at most 400 pixels in width, for a data address; null when it can't be read. Photos are scaled
 * beside the page: each takes longer than a frame. Any other address stays as it is, and so does a photo
 * where the browser would give noise in its place.
 */
export async function shrinkPicture(address: string): Promise<string | null> {
  if (!address.startsWith("data:")) return address;
  worker ??= new Worker(new URL("./shrink.worker.ts", import.meta.url), { type: "module" });
  const scaling = worker;
  const { port1, port2 } = new MessageChannel();
  return new Promise((resolve) => {
    const finish = (cover: string | null) => {
      scaling.removeEventListener("error", fail);
      port1.close();
      resolve(cover);
    };
    const fail = () => finish(null);
    scaling.addEventListener("error", fail);
    port1.onmessage = ({ data }: MessageEvent<string | null>) => finish(data);
    scaling.postMessage(address, [port2]);
  });
}
