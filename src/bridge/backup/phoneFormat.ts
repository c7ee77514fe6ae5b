/** A phone's backup: magic, salt, initialisation vector, the encrypted content, its tag. */
export const PHONE_MAGIC = "QUILLABY_MWEB_V1";
export const SALT_LENGTH = 16;
export const IV_LENGTH = 12;
/** How much is encrypted at once. Larger pieces are slower: browsers fetch their memory anew each time. */
export const PIECE = 256 * 1024;

/** Large backups tell how far they are each time after so many bytes. */
export const REPORT_EVERY = 16 * 1024 * 1024;
