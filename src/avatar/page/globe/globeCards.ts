import { localeOf } from "#/lib/text";
import { sanitizeImageUrl } from "../../picker/sanitizeImageUrl";
import type { GlobeEntry } from "./globePoints";

/** What shows at a point of the globe: elements with texts, so that no title is ever read as markup. */

function element(tag: string, className: string, text = ""): HTMLElement {
  const made = document.createElement(tag);
  made.className = className;
  made.textContent = text;
  return made;
}

function picture(address: string, alt: string): HTMLImageElement {
  const image = document.createElement("img");
  image.alt = alt;
  image.src = address;
  return image;
}

function formatDay(time: string, lang: string): string {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return "";
  return date.toLocaleDateString(localeOf(lang), { day: "2-digit", month: "short", year: "numeric" });
}

/** Shows while the pointer rests on a point. */
export function pointCard({ title, locationName, createdAt, imageUrl }: GlobeEntry, lang: string) {
  const card = element("div", "globe-card");
  const address = sanitizeImageUrl(imageUrl);
  if (address) card.append(picture(address, title));
  card.append(
    element("p", "globe-card__title", title),
    element("p", "globe-card__place", `📍 ${locationName}`),
    element("p", "globe-card__day", `📅 ${formatDay(createdAt, lang)}`),
  );
  return card;
}

/** Stands on the globe for an entry whose picture is on the web. */
export function GlobePictureMarker({ id, title, imageUrl }: GlobeEntry, onClick: (id: string) => void) {
  // The globe places the element itself by a transform, which its growing must not replace.
  const place = element("div", "globe-marker");
  const button = element("button", "globe-marker__picture");
  button.title = title;
  const image = picture(sanitizeImageUrl(imageUrl), title);
  image.addEventListener("error", () => (image.hidden = true));
  button.append(image);
  button.addEventListener("click", () => onClick(id));
  place.append(button);
  return place;
}
