import { noteText, readStoredText } from "#/lib/storage";

/** A short name for a chat, the same on every device. */
export function chatSwapHash(text: string): string {
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) | 0;
  return Math.abs(hash).toString(36);
}

const keyOf = (chatText: string) => `qb_wa_swap_${chatSwapHash(chatText)}` as const;

export const loadChatSwap = (chatText: string): boolean => readStoredText(keyOf(chatText)) === "1";

export const storeChatSwap = (chatText: string, isSwapped: boolean): void =>
  noteText(keyOf(chatText), isSwapped ? "1" : "0");
