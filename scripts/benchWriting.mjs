/** An entry of 5,000 words with three photos in its text, open to be written in. */
async function openLongEntry(page) {
  const id = await page.evaluate(async () => {
    const canvas = Object.assign(document.createElement("canvas"), { width: 800, height: 600 });
    const context = canvas.getContext("2d");
    // Noise weighs as much as a real photo.
    const noise = context.createImageData(800, 600);
    for (let i = 0; i < noise.data.length; i++) noise.data[i] = i % 4 === 3 ? 255 : (Math.sin(i) * 1e4) & 63;
    context.putImageData(noise, 0, 0);
    const photo = `<div class="editor-image-wrapper" contenteditable="false"><img src="${canvas.toDataURL("image/jpeg", 0.8)}" class="editor-image" data-resizable="true" style="width: 300px; max-width: 100%; height: auto;"></div><p><br></p>`;
    const evening = `<p>${"snow lamp soup walk letter ".repeat(20)}</p>`.repeat(17);
    const content = `${`${evening}${photo}`.repeat(3)}<p>The end</p>`;
    const entry = await window.api.db.createEntry({ title: "A long evening", content });
    window.dispatchEvent(new CustomEvent("quillaby:entries-synced"));
    return entry.id;
  });
  await page.evaluate((path) => (location.hash = path), `/journal/${id}?edit=1`);
  const text = page.locator('main [contenteditable="true"]');
  await text.getByText("The end").click();
}

export const WRITING_MEASUREMENTS = {
  /** From the press of a key to the letter on the screen; the slowest but one of forty. */
  "type in a long entry": async (page) => {
    await openLongEntry(page);
    await page.evaluate(() => {
      window.times = [];
      const letter = ({ timeStamp }) =>
        requestAnimationFrame(() => {
          const { port1, port2 } = new MessageChannel();
          port1.onmessage = () => window.times.push(performance.now() - timeStamp);
          port2.postMessage(null);
        });
      document.addEventListener("keydown", letter, true);
    });
    await page.keyboard.type("and then we all went home through the snow", { delay: 60 });
    return page.evaluate(() => window.times.sort((a, b) => b - a)[1]);
  },
};
