/** A published work that the reports rest on. */
interface Work {
  title: string
  /** With "主编" or "著". */
  authors: string
  publisher: string
  /** 13 digits with U+2011, the hyphen at which no line breaks. */
  isbn: string
}

// Placeholders. The real works must be supplied before the page is published.
const work = (number: number): Work => ({ title: `待补充书目${number}`, authors: '（待补充）主编', publisher: '（待补充）出版社', isbn: '000‑0‑000‑00000‑0' })
const works = Array.from({ length: 8 }, (_, index) => work(index + 1))

/** What the reports say, and the works behind it. Some works stand behind two things. */
export const sources: { title: string, works: Work[] }[] = [
  { title: '中医分析‑来源：', works: [works[0], works[1], works[2]] },
  { title: '中医养生指导‑来源：', works: [works[2], works[3]] },
  { title: '西医分析‑来源：', works: [works[4], works[5]] },
  { title: '饮食指导‑来源：', works: [works[3], works[6]] },
  { title: '运动指导‑来源：', works: [works[7]] },
  { title: '营养处方建议‑来源：', works: [works[6]] },
]
