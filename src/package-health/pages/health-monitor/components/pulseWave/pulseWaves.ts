import type { StackBarChartData } from './stackBars'
import type { PulseWaveDay } from '@/domain/sleep/sleepAnswers'
import { colors } from '@/theme'

const results = [
  { code: 1, name: '未见异常', color: colors.good.DEFAULT },
  { code: 2, name: '疑似早搏', color: '#2498EF' },
  { code: 3, name: '疑似房颤', color: colors.caution.DEFAULT },
]

export const pulseWaveLegend = { texts: ['未见心率异常', '疑似早搏', '疑似房颤'], dots: results.map(({ color }) => color) }

/** How often each result came up in each hour of the day. */
export function pulseWaveHours({ dataList }: PulseWaveDay): StackBarChartData {
  const waves = (dataList ?? []).map(({ ts, measureResult }) => ({ hour: new Date(Number(ts)).getHours(), result: Number(measureResult) }))
  const hours = Array.from({ length: 24 }, (_, hour) => hour)
  return {
    xData: hours.map(hour => `${String(hour).padStart(2, '0')}:00`),
    stackLayers: results.map(({ code, name, color }) => ({ name, color, data: hours.map(hour => waves.filter(wave => wave.hour === hour && wave.result === code).length) })),
    min: 0,
    max: 8,
    interval: 2,
    unit: '次',
  }
}
