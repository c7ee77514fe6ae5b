export function buildDesktopHost(): Promise<string>;
