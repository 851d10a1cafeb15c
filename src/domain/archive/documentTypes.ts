const DOCUMENT = /\.(pdf|docx?|xlsx?)$/i

/** What a document viewer is told to open, such as "pdf"; nothing for a picture. */
export const documentTypeOf = (address: string | null | undefined) => address?.match(DOCUMENT)?.[1].toLowerCase()
