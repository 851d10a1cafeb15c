type Width = (text: string) => Promise<number>

/** The longest beginning that leaves room for "...". The whole line when not even one fits. */
async function shorten(characters: string[], room: number, widthOf: Width) {
  for (let length = characters.length; length > 0; length--) {
    const shortened = `${characters.slice(0, length).join('')}...`
    if (await widthOf(shortened) <= room)
      return shortened
  }
  return characters.join('')
}

/** The first characters that fit, but at least one. */
async function fillLine(characters: string[], room: number, widthOf: Width) {
  // Measuring is slow in the phone apps, and most texts fit.
  const whole = await widthOf(characters.join(''))
  if (Math.ceil(whole) <= room)
    return { length: characters.length, width: whole }
  let width = await widthOf(characters[0])
  for (let length = 1; length < characters.length; length++) {
    const longer = await widthOf(characters.slice(0, length + 1).join(''))
    if (Math.ceil(longer) > room)
      return { length, width }
    width = longer
  }
  return { length: characters.length, width }
}

/** Breaks a text between any two characters. `width` is that of a line's characters, without the "..." of a cut text. */
export async function breakLines(text: string, room: number, maxLines: number, widthOf: Width) {
  const lines: { text: string, width: number }[] = []
  let rest = [...text]
  while (rest.length) {
    const { length, width } = await fillLine(rest, room, widthOf)
    const line = rest.slice(0, length)
    rest = rest.slice(length)
    if (rest.length && lines.length + 1 >= maxLines)
      return [...lines, { text: await shorten(line, room, widthOf), width }]
    lines.push({ text: line.join(''), width })
  }
  return lines
}
