import { openSheet } from "./lookDrawings.mjs";

/** Frames a second while thirty animated avatars are scrolled, with the processor slowed four times. */
export async function benchAvatars(browser) {
  const page = await openSheet(browser, { viewport: { width: 390, height: 844 } });
  await page.evaluate(() => window.sheet.showCrowd());
  await page.locator("main svg").nth(29).waitFor({ state: "attached" });
  const processor = await page.context().newCDPSession(page);
  await processor.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const frames = await page.evaluate(async () => {
    const nextFrame = () => new Promise(requestAnimationFrame);
    let most = 0;
    for (let round = 0; round < 3; round++) {
      scrollTo(0, 0);
      const started = await nextFrame();
      let now = started;
      for (let count = 0; count < 180; count++) {
        scrollBy(0, 12);
        now = await nextFrame();
      }
      most = Math.max(most, 180_000 / (now - started));
    }
    return most;
  });
  await page.close();
  return frames;
}
