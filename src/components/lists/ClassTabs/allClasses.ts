/** The place of "全部", which stands before the first class. */
export const ALL_CLASSES = -1
