/** By whole characters: a plain `slice` may cut an emoji in two, and shows a box in its place. */
export const firstCharacters = (text: string, count: number) => [...text].slice(0, count).join('')

export function shorten(text: string, mostCharacters: number) {
  const start = firstCharacters(text, mostCharacters)
  return start === text ? text : `${start}...`
}
