const twoDigits = (figure: number) => String(figure).padStart(2, '0')
const wheel = (length: number, unit: string) => Array.from({ length }, (_, figure) => twoDigits(figure) + unit)

export const clockWheels = [wheel(24, '时'), wheel(60, '分')]

/** Where the wheels stand for "08:30" or "8:30"; on midnight for what is no time. */
export function clockRowsOf(time = '') {
  const figures = time.split(':').map(Number)
  return clockWheels.map((texts, column) => figures[column] in texts ? figures[column] : 0)
}

/** "08:30" */
export const clockTimeOf = (rows: number[]) => rows.map(twoDigits).join(':')
