import type { Chance } from "./chance";

const GIF = "data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7";

/** Texts as people have them in their journals, and as they come from other programs. Each word is in them once. */
export function createTexts(chance: Chance) {
  const { one, isOf, some } = chance;
  let number = 0;
  const words = () => some(4, () => `w${number++}`).join(" ");
  const image = () => `<img src="${GIF}" alt="${number++}" width="30" height="20">`;
  const photo = () =>
    `<div class="editor-image-wrapper" contenteditable="false"><img src="${GIF}" alt="${number++}" class="editor-image" data-resizable="true" style="width: 40px; height: 30px"></div>`;
  const clip = () => {
    const name = `a${number++}`;
    return `<div class="editor-audio-wrapper" contenteditable="false" data-audio-src="media/${name}" data-audio-name="${name}"><div></div><div>${name}</div><div class="audio-play-btn"></div></div>`;
  };
  const styled = () =>
    some(3, () => {
      const tag = one(["", "", "", "b", "i", "mark", 'a href="https://example.org"']);
      return tag ? `<${tag}>${words()}</${tag.split(" ")[0]}>` : words();
    }).join(" ");
  const list = (depth = 0): string => {
    const name = one(["ul", "ul", "ol"]);
    const inner = () => (depth < 2 && isOf(0.15) ? list(depth + 1) : "");
    const line = () =>
      `${styled()}${isOf(0.1) ? `<br>${words()}` : ""}${isOf(0.12) ? one([photo, clip])() : ""}`;
    return `<${name}>${some(3, () => `<li>${line()}${inner()}</li>`).join("")}</${name}>`;
  };
  const heading = () => `<h2>${words()}</h2>`;
  const table = () =>
    `<table><tbody>${some(2, () => `<tr><td>${words()}</td><td>${words()}</td></tr>`).join("")}</tbody></table>`;
  const line = () => `<p>${styled()}</p>`;
  const empty = () => "<p><br></p>";
  const block = () => `<div>${styled()}</div>`;
  const lists = () => list();

  const written = () =>
    some(4, () =>
      one([
        line,
        line,
        line,
        line,
        () => `<p>${words()}<br>${styled()}</p>`,
        block,
        empty,
        photo,
        photo,
        clip,
        lists,
        lists,
        heading,
        () => `<blockquote>${styled()}</blockquote>`,
        () => `<pre><code>${some(3, words).join("\n")}</code></pre>`,
        table,
        () => "<hr>",
      ])(),
    ).join("");

  const span = (text: string) =>
    `<span style="font-size:11pt;font-weight:400;white-space:pre-wrap;">${text}</span>`;
  /** One `<b>` stands around everything there, and empty lines are breaks. */
  const fromGoogleDocs = () =>
    `<b style="font-weight:normal;" id="docs-internal-guid-1">${some(6, () =>
      one([
        () => `<p dir="ltr" style="line-height:1.38;">${some(2, () => span(words())).join(span(" "))}</p>`,
        () => `<p dir="ltr" style="line-height:1.38;">${span(words())}</p>`,
        () => "<br>",
        () => `<h2 dir="ltr">${span(words())}</h2>`,
        () => `<p dir="ltr">${span(image())}</p>`,
        () => `<ul>${some(3, () => `<li dir="ltr"><p dir="ltr">${span(words())}</p></li>`).join("")}</ul>`,
      ])(),
    ).join("")}</b>`;
  const fromWeb = () =>
    `<article><h2>${words()}</h2><div>${some(5, () =>
      one([
        line,
        line,
        () => `<figure>${image()}<figcaption>${words()}</figcaption></figure>`,
        () => `<p>${words()} ${image()} ${words()}</p>`,
        lists,
        block,
        () => `<blockquote>${line()}</blockquote>`,
        () => `<p>\n  ${styled()}\n</p>`,
      ])(),
    ).join("\n")}</div></article>`;
  const fromWord = () =>
    some(
      4,
      () => `<p class=MsoNormal style='margin:0cm'><span lang=EN>${words()}<o:p></o:p></span></p>`,
    ).join("\n\n");
  const fromNotes = () => some(5, () => (isOf(0.25) ? "<div><br></div>" : block())).join("");

  return { written, pasted: () => one([fromGoogleDocs, fromWeb, fromWord, fromNotes])() };
}
