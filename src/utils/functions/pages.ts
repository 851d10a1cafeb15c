/** The lowest open page with this route and how many pages lie above it; null and -1 when it is not open. */
export function findPageInStack(route: string) {
  const pages = getCurrentPages()
  const position = pages.findIndex(page => page.route === route.replace(/^\//, ''))
  return position < 0 ? { page: null, delta: -1 } : { page: pages[position], delta: pages.length - position - 1 }
}

/** The same search as a list. For a page that is not open the distance is the whole stack. */
export function findRoutePage(route: string) {
  const { page, delta } = findPageInStack(route)
  return [page, page, page ? delta : getCurrentPages().length] as const
}

/** Nothing while the app is still starting. */
export function getTopPage() {
  return getCurrentPages().slice(-1).pop()
}

/**
 * For a tap that asks the back end before it opens a page: call this first, and ask the result when the answer has come.
 * The user may have turned to another page meanwhile, and nothing may open over that.
 */
export function watchTopPage() {
  const page = getTopPage()
  return { isStillThere: () => getTopPage() === page }
}
