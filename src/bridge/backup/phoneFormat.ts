/** A phone's backup: magic, salt, initialisation vector, the encrypted content, its tag. */
export const PHONE_MAGIC = "QUILLABY_MWEB_V1";
export const SALT_LENGTH = 16;
export const IV_LENGTH = 12;
/** As much of the content as is in memory at once. */
export const PIECE = 4 * 1024 * 1024;
