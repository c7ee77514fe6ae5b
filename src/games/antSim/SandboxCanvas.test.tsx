import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { createSandbox } from "./game";
import { SandboxCanvas } from "./SandboxCanvas";

test("two fingers zoom out of the ants' ground, but never into it", async () => {
  const game = createSandbox(() => 0.5, { onFood: vi.fn(), onColonyKilled: vi.fn() });
  const scale = vi.spyOn(VisualViewport.prototype, "scale", "get").mockReturnValue(2);
  await render(<SandboxCanvas game={game} label="Ants" />);
  const ground = page.getByLabelText("Ants");
  await expect.element(ground).toHaveStyle({ touchAction: "pinch-zoom" });
  scale.mockReturnValue(1);
  await expect.element(ground).toHaveStyle({ touchAction: "none" });
  scale.mockRestore();
});
