/** For a new Safe password, wherever one is set. */
export const MIN_SAFE_PASSWORD_LENGTH = 6;
