// What the pages show of a block of advice.
import type { DimensionItem, ProgrammeDimension } from './programme'
import { imgUrl } from '@/utils/envConfig'
import { hasValue } from '@/utils/numbers'
import { shorten } from '@/utils/shorten'
import { DimensionType } from './programme'

export interface ProgrammeItemRow {
  /** It ends in a colon. */
  childName: string
  childValue: string
}

export interface ProgrammeItemGroup {
  childTitle: string
  childItem: ProgrammeItemRow[]
}

/**
 * How one kind of block is worded and drawn. A kind without `titleOf` lists no items, even if the
 * block brings some.
 */
interface Look {
  /**
   * Stands before 注意事项 and 建议. Where it is empty, the tasks show the advice as a note instead of a
   * tip.
   */
  word: string
  /**
   * Goes into the picture's name as it stands: `sleep` asks for `icon_sleep_plan.png`. An empty
   * one is taken for an unknown kind.
   */
  icon: string
  titleOf?: (item: DimensionItem) => string
  /**
   * The rows appear in this order, without those whose field is empty.
   */
  rows?: [caption: string, field: keyof DimensionItem][]
}

/** Empty without a start and an end. */
function spanOf({ start, end }: DimensionItem, unit = '') {
  // Filtering before joining keeps a stray hyphen away when one end is missing: 1 and 4 give
  // "1-4", 1 alone gives "1".
  const span = [start, end].filter(hasValue).join('-')
  // An empty span is returned as it is, so that the unit never stands alone.
  return span && span + unit
}

/**
 * The type demands an entry for each `DimensionType`. A block may still arrive with another
 * number, which is why the lookups below fall back to an empty object.
 */
const LOOKS: Record<DimensionType, Look> = {
  [DimensionType.Diet]: {
    word: '饮食',
    icon: 'dite',
    titleOf: ({ mealType, mealTime }) => [mealType, mealTime].filter(Boolean).join('/'),
    rows: [['饮食内容：', 'foodContent'], ['替代方案：', 'alternative']],
  },
  [DimensionType.Exercise]: {
    word: '运动',
    icon: 'exceise',
    titleOf: item => spanOf(item, '周'),
    rows: [['频率：', 'duration'], ['运动类型：', 'sportType'], ['目标：', 'sportTarget']],
  },
  [DimensionType.Sleep]: {
    word: '睡眠',
    icon: 'sleep',
    titleOf: item => spanOf(item),
    rows: [['干预措施：', 'measure']],
  },
  [DimensionType.Nutrients]: {
    word: '营养素',
    icon: 'nutrition',
    titleOf: ({ supplements }) => supplements ?? '',
    rows: [['剂量与用法：', 'usages'], ['作用机制：', 'mechanism']],
  },
  [DimensionType.Custom]: { word: '', icon: 'custom' },
  [DimensionType.Risk]: { word: '', icon: 'risk' },
}

/**
 * Both tests are needed: `Number(undefined)` is NaN, which differs from 0 and would pass for a
 * figure. The text "0" counts as 0 too.
 */
const isFigure = (value: unknown) => hasValue(value) && Number(value) !== 0

function groupsOf({ dimensionType, dimensionItems }: ProgrammeDimension): ProgrammeItemGroup[] {
  // An unknown kind has no `titleOf` and so ends up with no groups, like a custom or risk block.
  const { titleOf, rows = [] } = LOOKS[dimensionType] ?? {}
  return !titleOf
    ? []
    : (dimensionItems ?? []).map(item => ({
        childTitle: titleOf(item),
        childItem: rows.filter(([, field]) => hasValue(item[field])).map(([childName, field]) => ({ childName, childValue: String(item[field]) })),
      }))
}

/** The pages that show such blocks: the scheme of a new weight plan, a butler's programme, and the tasks of a plan's day. */
export type DimensionPage = 'scheme' | 'programme' | 'tasks'

export interface DimensionCard {
  icon: string
  title: string
  figures: { label: string, value: string }[]
  notes: ProgrammeItemRow[]
  /** Advice that the tasks keep behind a link. */
  tip?: { title: string, text: string }
  groups: ProgrammeItemGroup[]
}

const CALORIES: [label: string, field: 'caloricIntake' | 'heatGap'][] = [['每日热量摄入', 'caloricIntake'], ['热量缺口', 'heatGap']]

function figuresOf(dimension: ProgrammeDimension, page: DimensionPage) {
  // The tasks decide on the pair: 0 and 300 let both through to the filter below, 0 and 0 neither.
  if (dimension.dimensionType !== DimensionType.Diet || (page === 'tasks' && !CALORIES.some(([, field]) => isFigure(dimension[field]))))
    return []
  // A 0 is left out on the scheme only; elsewhere it is shown as "0Kcal".
  const isShown = page === 'scheme' ? isFigure : hasValue
  return CALORIES.filter(([, field]) => isShown(dimension[field])).map(([label, field]) => ({ label, value: `${dimension[field]}Kcal` }))
}

function notesOf({ dimensionType, precautions, anomalyIndex, healthAdvice }: ProgrammeDimension, page: DimensionPage) {
  const { word = '' } = LOOKS[dimensionType] ?? {}
  // The lists for all three pages are built and `page` picks one. `word &&` gives an unnamed kind
  // an empty caption on the programme, where the scheme would show a bare 注意事项.
  const notes: [caption: string, text: string | null | undefined][] = {
    scheme: dimensionType === DimensionType.Custom ? [] : [[`${word}注意事项：`, precautions]],
    programme: dimensionType === DimensionType.Risk ? [['异常指标：', anomalyIndex], ['健康建议：', healthAdvice]] : [[word && `${word}注意事项：`, precautions]],
    tasks: word ? [] : [['', precautions]],
  }[page] as [string, string][]
  // Empty texts are dropped only here, so the lists above may name fields that the block lacks.
  return notes.filter(([, text]) => hasValue(text)).map(([childName, childValue]) => ({ childName, childValue: childValue! }))
}

/** What a block says on a page. Of a kind that this app does not know there is no task. */
export function dimensionCard(dimension: ProgrammeDimension, page: DimensionPage): DimensionCard | undefined {
  const { word = '', icon = '' } = LOOKS[dimension.dimensionType] ?? {}
  // Each entry of `LOOKS` has an icon, so an empty one means an unknown kind. An entry added
  // without an icon would vanish from the tasks as well.
  if (!icon && page === 'tasks')
    return undefined
  // `tip` and the notes of the tasks both depend on `word`, in opposite ways, so advice shows up
  // once: a diet's behind the link, a custom block's in the open. The scheme gets no groups,
  // whatever items the block has.
  return {
    icon: icon && `${imgUrl}/WeChat/images/icon_${icon}_plan.png`,
    title: dimension.title,
    figures: figuresOf(dimension, page),
    notes: notesOf(dimension, page),
    tip: page === 'tasks' && word && dimension.precautions ? { title: `${word}建议`, text: dimension.precautions } : undefined,
    groups: page === 'scheme' ? [] : groupsOf(dimension),
  }
}

/**
 * Counted without the dots: a name of 10 characters stays whole, one of 11 becomes 10 and "...".
 */
const LONGEST_NAME = 10

/** As it fits into the header of a programme. */
export const shortUserName = (name: string) => shorten(name, LONGEST_NAME)
