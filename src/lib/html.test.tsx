import { expect, test } from "vitest";
import { cleanHtml, htmlToPlainText } from "./html";

const HOSTILE = [
  "<img src=x onerror='window.ran=1'>",
  "<script>window.ran=1</script>",
  "<svg onload='window.ran=1'></svg>",
  "<svg><script>window.ran=1</script></svg>",
  "<svg><a><animate attributeName=href values='javascript:window.ran=1' /><text>x</text></a></svg>",
  "<iframe srcdoc='<script>parent.ran=1</script>'></iframe>",
  "<iframe src='javascript:parent.ran=1'></iframe>",
  "<object data='javascript:window.ran=1'></object><embed src='javascript:window.ran=1'>",
  "<details open ontoggle='window.ran=1'><summary>x</summary></details>",
  "<math><mtext><table><mglyph><style><!--</style><img title='--&gt;&lt;img src=1 onerror=window.ran=1&gt;'>",
  '<noscript><p title="</noscript><img src=x onerror=window.ran=1>">',
  "<foo-bar onclick='window.ran=1' onfocus='window.ran=1' tabindex=0 autofocus>x</foo-bar>",
  "<base href='https://evil.example/'><meta http-equiv=refresh content='0;url=javascript:window.ran=1'>",
  "<link rel=stylesheet href='https://evil.example/x.css'><style>body{display:none}</style>",
];

test("outside markup never runs", async () => {
  const page = document.createElement("div");
  document.body.append(page);
  for (const html of HOSTILE) {
    htmlToPlainText(html);
    page.innerHTML = cleanHtml(html);
    for (const element of page.querySelectorAll("*")) element.dispatchEvent(new MouseEvent("click"));
    expect(page.querySelector("script,iframe,object,embed,base,meta,link,style"), html).toBeNull();
  }
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(window).not.toHaveProperty("ran");
  const link =
    "<a href=' java&#10;script:window.ran=1'>x</a><form action='https://evil.example'><button formaction='x'>x</button></form>";
  expect(cleanHtml(link)).toBe("<a>x</a><form><button>x</button></form>");
  page.remove();
});

test("everything else stays to the letter", () => {
  const text = [
    '<div class="editor-image-wrapper" contenteditable="false"><img src="data:image/png;base64,AAAA" class="editor-image" data-resizable="true" style="width: 300px; max-width: 100%; height: auto;"></div><p><br></p>',
    '<div class="editor-audio-wrapper" contenteditable="false" data-audio-src="media/1-a.webm" data-audio-name="Abend &amp; mehr"><div><svg viewBox="0 0 24 24"><path d="M9 18V5l12-2v13"></path></svg></div></div>',
    '<o:p>Words</o:p><custom-tag data-x="1">of a <blink>friend</blink></custom-tag>',
    '<a href="https://example.org" target="_blank">link</a> <mark class="m">5 &lt; 6</mark>&nbsp;end',
  ].join("");
  expect(cleanHtml(text)).toBe(text);
});

test("plain text keeps words apart and decodes characters", () => {
  expect(htmlToPlainText("<h1>Soup</h1><p>leek &amp; thyme<br>bread</p><style>p{}</style>")).toBe(
    "Soup\nleek & thyme\nbread",
  );
  expect(htmlToPlainText("First line<div>second</div>")).toBe("First line\nsecond");
  const table = "<table><tr><th>Day</th><th>Way</th></tr><tr><td>1</td><td>12 km</td></tr></table>";
  expect(htmlToPlainText(table)).toBe("Day Way\n1 12 km");
  expect(htmlToPlainText("5 > 3")).toBe("5 > 3");
});
