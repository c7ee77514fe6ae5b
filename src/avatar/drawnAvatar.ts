import { readFlag, setFlag } from "#/lib/storage";

/** Whether somebody wears the drawn avatar in place of the emoji or the picture, which wait behind it. */
const KEY = "quillaby_use_pixel_avatar";

export const wearsDrawnAvatar = (): boolean => readFlag(KEY);
export const setWearsDrawnAvatar = (isWorn: boolean): void => setFlag(KEY, isWorn);
