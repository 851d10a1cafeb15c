const tagged = (name: string, inner: string) => `<${name}>${inner}</${name}>`

function tableOf(rows: string[]) {
  return tagged('table', rows.map((row, index) => tagged('tr', row.split(' | ').map(cell => tagged(index ? 'td' : 'th', cell)).join(''))).join(''))
}

/** What a run of lines that begin with the same mark becomes. */
const blocks: Record<string, (lines: string[]) => string> = {
  '#': lines => tagged('h3', lines.join('')),
  '>': lines => tagged('blockquote', lines.join('<br>')),
  '-': lines => tagged('ul', lines.map(line => tagged('li', line)).join('')),
  '+': lines => tagged('ol', lines.map(line => tagged('li', line)).join('')),
  '|': tableOf,
}

/**
 * Our own texts as HTML. A line is a paragraph, or begins with "# " (heading), "> " (advice), "- " (list),
 * "+ " (step) or "| " (table row). Nothing is escaped, so nothing from a request may get in here.
 */
export function prose(text: string) {
  const lines = text.trim().split('\n').map(line => line.trim())
  let html = ''
  while (lines.length) {
    const mark = lines[0][0]
    const end = lines.findIndex(line => line[0] !== mark)
    html += blocks[mark]
      ? blocks[mark](lines.splice(0, end < 0 ? lines.length : end).map(line => line.slice(2)))
      : tagged('p', lines.shift()!)
  }
  return html
}
