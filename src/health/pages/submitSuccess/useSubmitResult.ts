import type { ResultRow } from '@/features/records/result/figureRows'
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { findMeal } from '@/domain/clockIn/meals'
import { isRecordKind } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { isOwn } from '@/features/account/personOf'
import { recordListRoute } from '@/features/records/RecordList/links'
import { holdsAbnormalFigure } from '@/features/records/result/abnormalFigures'
import { figureRowsOf } from '@/features/records/result/figureRows'
import { restoreOwnRanges } from '@/features/vitals/useNormalRanges'
import { returnToClockIn } from '@/health/components/clockIn/clockInLinks'
import { resultShareCard } from '@/health/components/result/resultShareCard'
import { usePageQuery } from '@/hooks/usePageQuery'
import { toDateObject } from '@/utils/DateUtils'
import { numberOrZero, splitMinutes } from '@/utils/numbers'
import { readJsonQuery, replacePage } from '@/utils/route'

/** `kcal` and `grams` are those of one unit. */
interface Food { imageUrl: string, foodName: string, quantity: number, kcal: number, grams: number }
interface Exercise { imageUrl: string, name: string, totalKcal: number, totalMinu: number }

interface PicturedItem { picture: string, name: string, amount: string }

interface Result {
  heading?: string
  items?: PicturedItem[]
  hasRoundPictures?: boolean
  photo?: string
  explanation?: string
  rows?: ResultRow[]
  stars?: number
  isAbnormal?: boolean
}

const CLOCK_INS = [RecordType.Diet, RecordType.Sleep, RecordType.Exercise, RecordType.Nutrients]

function listIn<Item>(text?: string) {
  const list = readJsonQuery<Item[]>(text)
  return Array.isArray(list) ? list.filter(Boolean) : []
}

function foodItem({ imageUrl, foodName, quantity, kcal, grams }: Food): PicturedItem {
  const total = (perUnit: number) => Number.isNaN(quantity * perUnit) ? '--' : Number((quantity * perUnit).toFixed(2))
  return { picture: imageUrl, name: foodName, amount: `${total(kcal)} 千卡·${total(grams)}克` }
}

function exerciseItem({ imageUrl, name, totalKcal, totalMinu }: Exercise): PicturedItem {
  return { picture: imageUrl, name, amount: `${totalKcal ?? '--'}大卡/${totalMinu ?? '--'}分钟` }
}

function sleepDuration(start = '', end = '') {
  const [hours, minutes] = splitMinutes(Math.ceil((+toDateObject(end) - +toDateObject(start)) / 60_000))
  return hours >= 0 ? `${hours}小时${String(minutes).padStart(2, '0')}分钟` : undefined
}

function resultOf(type: number, query: PageQuery): Result {
  const { time, startTime, endTime } = query
  switch (type) {
    case RecordType.Diet:
    case RecordType.Nutrients: {
      const items = listIn<Food>(query.list).map(foodItem)
      const photo = items.length ? undefined : listIn<string>(query.foodImageList)[0]
      return { heading: type === RecordType.Diet ? findMeal(query.mealType)?.title : time, items, photo, explanation: query.mealExplain }
    }
    case RecordType.Exercise:
      return { items: listIn<Exercise>(query.motionList).map(exerciseItem), hasRoundPictures: true }
    case RecordType.Sleep:
      return {
        rows: [{ label: '开始时间', value: startTime }, { label: '结束时间', value: endTime }, { label: '睡眠时长', value: sleepDuration(startTime, endTime) }],
        stars: numberOrZero(query.star),
      }
    default:
      return { rows: [...figureRowsOf(type, query), { label: '测量时间', value: time }], isAbnormal: holdsAbnormalFigure(type, query) }
  }
}

export function useSubmitResult() {
  const query = usePageQuery()
  const type = computed(() => Number.parseInt(query.value?.type ?? ''))
  onLoad(() => {
    if (isOwn(query.value?.userId))
      restoreOwnRanges()
  })

  function openRecords() {
    if (isRecordKind(type.value))
      replacePage(recordListRoute(type.value), { type: type.value, userId: query.value?.userId })
    else if (CLOCK_INS.includes(type.value))
      returnToClockIn(type.value, query.value?.userId)
  }

  return { result: computed(() => resultOf(type.value, query.value ?? {})), shareCard: () => resultShareCard(type.value), openRecords }
}
