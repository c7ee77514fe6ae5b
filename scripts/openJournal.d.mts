import type { Page } from "playwright";

export function openJournal(page: Page, path?: string): Promise<void>;
