/**
 * Types the synchronous archive writer; pictureBytes is the least size of each picture.
 */
export function writeMadeUpChat(
  path: string,
  chat: { pictures: number; messages: number; pictureBytes?: number },
): void;
