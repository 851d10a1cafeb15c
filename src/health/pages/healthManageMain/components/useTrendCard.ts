import type { CardSubject, EmbeddedList } from './useCard'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { recentChartOf } from '@/domain/records/trends'
import { useLoaded } from '@/hooks/useLoaded'
import { trendCardOf } from './trendCards'
import { isOwnCard, useCard } from './useCard'

export function useTrendCard(subject: CardSubject, list: EmbeddedList) {
  const { dataType, userId } = subject
  const view = trendCardOf(dataType)
  const { data: recent, status: trendStatus, load } = useLoaded(() => ApiModel.main.getRecentlyHealth({ userId, dataType }))

  const sections = computed(() => view.sections.map(({ title, lines }) => ({
    title,
    names: lines.map(line => line.name ?? ''),
    charts: lines.map(({ field, unitType }) => {
      const data = recentChartOf(recent.value, field, unitType)
      return data && { kind: 'line' as const, data }
    }),
  })))

  return {
    ...useCard(subject, list, load),
    sections,
    trendStatus,
    comparedNames: view.comparedNames ?? [''],
    listSize: view.listSize,
    meterText: view.offersScale && isOwnCard(subject) ? '测量上传' : '',
  }
}
