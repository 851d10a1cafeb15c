/*
 * Supplies a meter's card with its trend charts, latest reading and newest rows. Two independent
 * requests fill it, on mounting, after a refresh event and when the meter or the person changes.
 * Everything shown is computed from their data and status, so emptying those is enough to clear
 * the card.
 */
import type { Measured } from '@/features/devices/measurements'
import { computed, onMounted, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { latestOf, trendChartsOf } from '@/domain/devices/measurements'
import { MeterKind } from '@/domain/devices/meters'
import { fetchMeasurements, openMeasureHistory, openScaleReport, RELOAD_DELAY_MS } from '@/features/devices/measurements'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageTimer } from '@/hooks/usePageTimer'

const SHOWN_ROWS = 3

/** A continuous monitor has no latest reading to speak of. */
const LATEST_TITLES: Partial<Record<MeterKind, string>> = {
  [MeterKind.BloodPressureMeter]: '最新血压(mmHg)',
  [MeterKind.Glucometer]: '最新血糖(mmol/L)',
  [MeterKind.Scale]: '最新体脂/体重',
}

/**
 * The props must stay reactive and whole: the requests read them anew at each load, and the
 * watcher below follows them.
 */
export function useMeasureCard(props: Measured) {
  const { after } = usePageTimer()
  const trend = useLoaded(() => ApiModel.main.getMeasureDataChart({ userId: props.userId, deviceType: props.deviceType }))
  const newest = useLoaded(() => fetchMeasurements(props.deviceType, { userId: props.userId, pageNum: 1, pageSize: 20 }))
  const load = () => Promise.all([trend.load(), newest.load()])

  onMounted(load)
  // Either event may announce new measurements. The reload waits for the set delay instead of
  // running at once.
  for (const event of ['refresh-history', 'bindBloodMonitor-list'] as const)
    useAppEvent(event, () => after(RELOAD_DELAY_MS, load))
  // The former data goes before the new requests start. Otherwise another meter's or person's
  // readings would stay on the card while loading, and for good if the load failed.
  watch([() => props.deviceType, () => props.userId], () => {
    trend.data.value = newest.data.value = undefined
    trend.status.value = newest.status.value = 'loading'
    load()
  })

  const rows = computed(() => newest.data.value?.records?.slice(0, SHOWN_ROWS) ?? [])
  const latest = computed(() => {
    const shown = latestOf(props.deviceType, rows.value[0])
    // Without rows, the fallback of `latestOf` holds only once the list has come. While loading or
    // after a failure, date and time are '--', so that no date is shown for a reading nobody knows
    // of.
    return rows.value.length || newest.status.value === 'loaded' ? shown : { ...shown, date: '--', time: '--' }
  })

  return {
    latestTitle: computed(() => LATEST_TITLES[props.deviceType]),
    latest,
    charts: computed(() => trendChartsOf(props.deviceType, trend.data.value)),
    trendStatus: trend.status,
    rows,
    rowsStatus: newest.status,
    load,
    openHistory: () => openMeasureHistory(props),
    /** Of the newest weighing. Only a list that has come can tell that there is none. */
    openReport: () => rows.value.length || newest.status.value === 'loaded' ? openScaleReport(rows.value[0]?.id ?? 0) : newest.load(),
  }
}
