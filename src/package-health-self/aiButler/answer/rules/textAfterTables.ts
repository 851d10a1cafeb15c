import { BLANK, CELL_RUN, CJK, countPipes, HASHES, NUMERALS, NUMERALS_FROM_TWO, pattern, WARNING_MARKS } from '../terms'
import { inOrder, newParagraphAfter, perLineWithPipes, replacing } from './rule'

const PIPE_TO_PIPE = '\\|[^\\n]*\\|'

const TEXTS_AFTER_ROW = [
  { leastPipes: 3, form: pattern`^(${CELL_RUN})\s*(\*\*[^|]{1,160}[:：][^|]*)$` },
  { leastPipes: 3, form: pattern`^(${CELL_RUN})\s*(\*{0,2}(?:[${CJK}#*${WARNING_MARKS}]|📊|📈|💊|🩺|😴|🔍|📌|💡)[^|]{0,56}[:：])$` },
  { leastPipes: 2, form: pattern`^(${CELL_RUN})\s*([${NUMERALS}]+、[^|]{1,80})$` },
]

/** A label or numbered title on the line of a table's last row. */
export const splitTextGluedAfterRow = perLineWithPipes(2, (line) => {
  const glued = TEXTS_AFTER_ROW.find(({ leastPipes, form }) => countPipes(line) >= leastPipes && form.test(line))
  return glued ? line.replace(glued.form, (_, row, text: string) => `${row}\n\n${text.trim()}`) : line
})

const TITLE_AS_ROW = pattern`^\|\s*([${NUMERALS_FROM_TWO}]+、[^|]{2,80}?|一、[^|]{4,80}?)[|\s]*$`

/** The next section's title, caught in the table as a row of its own. */
export const unwrapNumberedTitleRow = perLineWithPipes(2, line => line.replace(TITLE_AS_ROW, (_, title: string) => `\n\n${title.trim()}\n\n`))

/** A numbered title beside or right under a row, where it would become one. */
export const separateNumberedTitleAfterTable = newParagraphAfter(pattern`(${PIPE_TO_PIPE})\s+(?=[${NUMERALS}]+、[^|\n]{1,80}(?!\|))`)

/** A heading or numbered title without a blank line after the table. */
export const separateTableFromFollowingTitle = inOrder(
  newParagraphAfter(pattern`(${PIPE_TO_PIPE})\s*\n(?=${BLANK}*${HASHES}\s)`),
  replacing(pattern`\|\s*\n(?=${HASHES}(?:\s|$))`, '|\n\n'),
  replacing(pattern`\|\s*(?=${HASHES}[\s一#])`, '|\n\n'),
  newParagraphAfter(pattern`(${PIPE_TO_PIPE})\s+(?=[${NUMERALS}]+、)`),
)
