import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { NotificationContext, type NotificationsValue } from "#/account/notifications/context";
import { createMobileApi } from "#/bridge/mobileApi";
import { KNOWN_ISSUE_ROUTES } from "../../../backend/knownIssues";
import { expectReadableInEveryTheme } from "../../../tests/everyTheme";
import { renderIn } from "../../../tests/inLanguage";
import { KnownIssuesModal } from "./KnownIssuesModal";
import { WhatsNewModal } from "./WhatsNewModal";

const problem = (severity: string) => ({
  cve_id: `QB-${severity}`,
  severity,
  title_de: `Problem ${severity}`,
});
/** No problem that a view could show. */
const ODD = [null, "text", {}, { id: { of: "two" } }];
const asked: string[] = [];

beforeEach(() => {
  asked.length = 0;
  window.api = createMobileApi();
  vi.stubGlobal("fetch", async (address: string) => {
    const { pathname, searchParams: query } = new URL(address);
    asked.push(pathname);
    if (pathname === "/known-issues") {
      const route = KNOWN_ISSUE_ROUTES["GET /known-issues"]!;
      const { issues } = (await route({ query } as Parameters<typeof route>[0])).body;
      return Response.json({ success: true, issues: [...ODD, ...(issues as object[])] });
    }
    const fixedCVEs = pathname.endsWith("beta.8") ? ["critical", "high", "medium", "low"].map(problem) : [];
    return Response.json({ success: true, fixedCVEs: [...ODD, ...fixedCVEs] });
  });
});

test("the notes of all versions can be read in every theme, and ask once what they solved", async () => {
  const notices = { notifications: [], unreadCount: 2 } as unknown as NotificationsValue;
  const onClose = vi.fn();
  const view = (isOpen: boolean) => (
    <NotificationContext value={notices}>
      <WhatsNewModal isOpen={isOpen} onClose={onClose} />
    </NotificationContext>
  );
  const screen = await renderIn("en", view(true));
  await expect.element(page.getByRole("button", { name: "QB-low Problem low" })).toBeVisible();
  for (const button of page.getByRole("button", { name: /^v0/ }).elements()) (button as HTMLElement).click();
  await expect.element(page.getByRole("button", { name: "🐜 Play" })).toBeVisible();
  await expectReadableInEveryTheme();

  // Escape closes the bell's list, and only that.
  const bell = page.getByRole("button", { name: /^Notifications/ });
  await bell.click();
  await userEvent.keyboard("{Escape}");
  await expect.element(bell).toHaveAttribute("aria-expanded", "false");
  expect(onClose).not.toHaveBeenCalled();

  await screen.rerender(view(false));
  await screen.rerender(view(true));
  expect(asked).toHaveLength(5);
});

test("known issues can be read in every theme, open and solved", async () => {
  await renderIn("fr", <KnownIssuesModal isOpen onClose={vi.fn()} />);
  await expect.element(page.getByRole("listitem").first()).toBeVisible();
  await expectReadableInEveryTheme();
  await page.getByRole("tab", { name: /^Résolus/ }).click();
  await expect.element(page.getByText(/^Corrigé dans v0/).first()).toBeVisible();
  await expectReadableInEveryTheme();
});
