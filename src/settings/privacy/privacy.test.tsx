import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { renderIn } from "../../../tests/inLanguage";
import { PrivacyLegalModal } from "./PrivacyLegalModal";

test("the statement shows each heading's symbol once, and no key closes it", async () => {
  const onClose = vi.fn();
  await renderIn("en", <PrivacyLegalModal isOpen onClose={onClose} />);
  const heading = page.getByRole("heading", { name: "What data do we collect?" });
  await expect.element(heading).toHaveTextContent(/^📊\s*What data do we collect\?$/);
  // Without a contact address there is nobody to write to.
  expect(page.getByRole("link").elements()).toHaveLength(0);
  await userEvent.keyboard("{Escape}");
  expect(onClose).not.toHaveBeenCalled();
  await page.getByRole("button", { name: "Close" }).last().click();
  expect(onClose).toHaveBeenCalledOnce();
});
