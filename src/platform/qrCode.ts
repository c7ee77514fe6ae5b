import { renderSVG } from "uqr";

/** The text as a QR code: the address of a picture. */
export const qrCodeImage = (text: string): string =>
  `data:image/svg+xml,${encodeURIComponent(renderSVG(text, { border: 4 }))}`;
