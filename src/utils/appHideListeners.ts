/** The app calls these, in the order they were added, when it goes to the background. */
export const appHideListeners = new Set<(reason: 'appHide') => void>()
