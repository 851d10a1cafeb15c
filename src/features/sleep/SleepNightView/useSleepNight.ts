import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { holdsMetric } from '@/domain/sleep/sleepAnswers'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { openPage } from '@/utils/route'
import { usePickedDay } from '../usePickedDay'
import { awakeningTilesOf, besideScoreOf, nightTilesOf, stageSharesOf } from './nightFigures'

const FOLDER = '/package-health-self/pages/sleepMonitor'

export function useSleepNight({ userId }: { userId: number | string }) {
  // Heart and oxygen come beside the night, and may fail without it.
  const { answer: metrics, status: vitalsStatus, choose: chooseVitals, refresh: refreshVitals, reload: loadVitals } = usePeriodAnswer(async (date: string) => ({ vitals: (await ApiModel.program.getSleepHrDataByDay({ userId, date })).data }))
  let dateOfVitals = ''

  // A day without a night is an answer too: null.
  const { date, answer: day, status, pick, load } = usePickedDay(async (date) => {
    // Those of the day on the screen stay until the new ones have come.
    void (date === dateOfVitals ? refreshVitals() : chooseVitals(date))
    dateOfVitals = date
    const { data: night } = await ApiModel.program.getSleepDataByDay({ userId, date })
    return { night, besideScore: besideScoreOf(night), shares: stageSharesOf(night ?? {}), tiles: nightTilesOf(night ?? {}), awakenings: awakeningTilesOf(night ?? {}) }
  })

  const night = computed(() => day.value?.night)
  const vitals = computed(() => metrics.value?.vitals)
  const hasRiskAnalysis = computed(() => !night.value || holdsMetric(night.value, 'osa') || holdsMetric(night.value, 'hrv'))

  const openTrend = () => openPage(`${FOLDER}/sleepTrend`, { userId, date: date.value })
  const openRisk = () => openPage(`${FOLDER}/sleepRiskAnalysis`, { userId, date: date.value })

  return { date, day, status, pick, load, night, vitals, vitalsStatus, loadVitals, hasRiskAnalysis, openTrend, openRisk }
}
