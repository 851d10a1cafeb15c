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

/** Breaks a text between any two characters. `width` is that of a line's characters, without the "..." of a cut text. */
export async function breakLines(text: string, room: number, maxLines: number, widthOf: Width) {
  const lines: { text: string, width: number }[] = []
  let line: string[] = []
  let width = 0

  for (const character of text) {
    const longer = await widthOf([...line, character].join(''))
    // A character that is too wide by itself still gets its line.
    if (line.length && Math.ceil(longer) > room) {
      if (lines.length + 1 >= maxLines)
        return [...lines, { text: await shorten(line, room, widthOf), width }]
      lines.push({ text: line.join(''), width })
      line = [character]
      width = await widthOf(character)
    }
    else {
      line.push(character)
      width = longer
    }
  }
  return line.length ? [...lines, { text: line.join(''), width }] : lines
}
