/*
 * Sets two tongue reports side by side. The tables are plain data: each row has a title and a
 * function that takes either a text from the result or pictures from the order.
 * `compareTongueReports` runs these functions for both reports and marks the rows whose texts
 * differ.
 */
import type { TongueOrder } from './order'
import type { TongueResult } from './result'
import { tongueColourTexts, tongueDimensions } from './result'

interface Cell {
  text: string
  pictures: string[]
}

export interface TongueCompareRow {
  title: string
  /** Of the first and the second report. */
  cells: Cell[]
  /** Pictures never count as different. */
  isDifferent: boolean
}

type Text = string | null | undefined
/**
 * The `undefined` in the second form keeps the pictures function in third place, where the
 * destructuring of a row expects it.
 */
type RowContent = [title: string, text: (result: TongueResult) => Text] | [title: string, text: undefined, pictures: (order: TongueOrder) => Text[]]

/**
 * A score of 0 still gives "0分", as only a missing or empty one has no text.
 */
function scoreText({ illProbability }: TongueResult) {
  const scope = illProbability?.scope ?? ''
  return scope === '' ? '' : `${scope}分`
}

const TABLES: { title: string, rows: RowContent[] }[] = [
  {
    title: '健康状态',
    rows: [
      ['风险评分', scoreText],
      ['舌诊判断', result => result.constitutionNames],
      ['主要表现', result => result.illProbability?.explanation],
    ],
  },
  {
    title: '舌象分析',
    rows: [
      ['舌面图像', undefined, order => [order.imageUrl, order.backImageUrl]],
      ['舌色分析', undefined, order => [order.tongueResultJson?.ossSplitImgUrl]],
      ['辨识结果', result => result.colorOfTongueNames],
      ['中医描述', result => tongueColourTexts(result).description],
      ['病理原理', result => tongueColourTexts(result).pathology],
    ],
  },
  {
    title: '舌象分析结果汇总',
    rows: tongueDimensions.map(({ title, key }) => [title, result => result[key]]),
  },
]

/** Three tables that set two reports side by side. Until the second is chosen its cells are empty. */
export function compareTongueReports(first: TongueOrder, second?: TongueOrder) {
  return TABLES.map(({ title, rows }) => ({
    title,
    rows: rows.map(([rowTitle, text, pictures]): TongueCompareRow => {
      // An order without a result is read as an empty one, so the text functions need no check of
      // their own.
      const cells = [first, second].map(order => ({
        text: (order && text?.(order.tongueResultJson ?? {})) || '',
        pictures: (order && pictures?.(order).filter(picture => !!picture) as string[]) || [],
      }))
      // Rows of pictures have an empty text on both sides and so compare as equal.
      return { title: rowTitle, cells, isDifferent: !!second && cells[0].text !== cells[1].text }
    }),
  }))
}
