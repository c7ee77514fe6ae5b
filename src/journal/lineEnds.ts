/** Tags at which a line of a stored text ends. Others, as for a bold letter, may stand within a word. */
export const LINE_ENDS = /<\/?(?:br|p|div|h[1-6]|ul|ol|li|blockquote|pre|table|tr|td|th|hr)\b[^<>]*>/gi;
