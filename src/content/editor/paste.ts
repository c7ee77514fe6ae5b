import { base64ToBytes } from "#/lib/bytes";
import { cleanHtml, htmlToPlainText } from "#/lib/html";
import { downscaleImageDataUrl } from "./downscaleImage";

const isPicture = ({ type }: File) => type.startsWith("image/");

export const pictureIn = (data: DataTransfer): File | undefined => [...data.files].find(isPicture);

/** A picture was copied alone. Programs that copy text bring a picture of it along. */
export const copiedPicture = (data: DataTransfer): File | undefined =>
  htmlToPlainText(data.getData("text/html")) ? undefined : pictureIn(data);

const FRAGMENT = /<!--StartFragment-->([\s\S]*)<!--EndFragment-->/;

/** Copied markup without what could run. */
export function copiedHtml(data: DataTransfer): string {
  const html = data.getData("text/html");
  return cleanHtml(FRAGMENT.exec(html)?.[1] ?? html);
}

function fileOf(address: string): File | undefined {
  const [, type = "", base64 = ""] = /^data:(image\/[\w.+-]+);base64,(.*)$/s.exec(address) ?? [];
  return base64 ? new File([base64ToBytes(base64)], "image", { type }) : undefined;
}

export const hasPictures = (html: string): boolean => /<img[^>]+src="data:image/i.test(html);

/** Makes large pictures in copied markup small; `keep` gets each in its full size. */
export async function downscalePictures(
  html: string,
  keep: (file: File) => Promise<unknown>,
): Promise<string> {
  const { body } = new DOMParser().parseFromString(html, "text/html");
  for (const image of body.querySelectorAll<HTMLImageElement>('img[src^="data:"]')) {
    const address = image.getAttribute("src")!;
    const small = await downscaleImageDataUrl(address);
    const file = small === address ? undefined : fileOf(address);
    if (file) await keep(file);
    image.setAttribute("src", small);
  }
  return body.innerHTML;
}
