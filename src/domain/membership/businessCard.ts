type Titles = string | string[] | null

/** What a butler hands out as a link. */
export interface ButlerCard {
  orgName?: string | null
  butlerName?: string | null
  /** The first of these four that is set names the butler's titles. */
  titles?: Titles
  titleNames?: Titles
  jobTitle?: Titles
  title?: Titles
  expertise?: string | null
  introduction?: string | null
  avatarUrl?: string | null
  gender?: number | string | null
  componentList?: CardComponent[] | null
}

interface CardComponent {
  /** "IMAGE" unless it says otherwise, in any case. */
  type?: string | null
  fileUrl?: string | (string | null)[] | null
}

/** The line under the name; empty without titles. */
export function cardTitles({ titles, titleNames, jobTitle, title }: ButlerCard) {
  const named = [titles, titleNames, jobTitle, title].find(entry => entry?.length) ?? ''
  return [named].flat().filter(Boolean).join(' | ')
}

/** The addresses of the pictures under the card. */
export function cardPanels(componentList: CardComponent[] | null | undefined) {
  return (componentList ?? [])
    .filter(({ type }) => (type || 'IMAGE').toUpperCase() === 'IMAGE')
    .flatMap(({ fileUrl }) => fileUrl ?? [])
    .filter((address): address is string => !!address)
}
