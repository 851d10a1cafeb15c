import type { ChartOption } from '@/components/charts/ChartHost/echarts'
import type { RadarSection } from '@/domain/assessments/reportView'
import { colors } from '@/theme'

const MAIN = colors.accent.DEFAULT

/** Each corner names its item over its score, which is grey below the pass mark. */
export function radarOption({ title, items, fullScore, passScore }: RadarSection): ChartOption {
  return {
    radar: {
      indicator: items.map(({ name, score }) => ({ name: `{name|${name}}\n{${score >= passScore ? 'passed' : 'failed'}|${score}}`, max: fullScore })),
      radius: '52%',
      center: ['50%', '50%'],
      startAngle: 90,
      splitNumber: 5,
      shape: 'circle',
      axisLine: { lineStyle: { color: MAIN } },
      splitLine: { lineStyle: { color: MAIN, width: 2, type: 'solid' } },
      splitArea: { show: false },
      axisName: {
        rich: {
          name: { color: colors.ink.DEFAULT, fontSize: 14, lineHeight: 20, align: 'center' },
          passed: { color: colors.accent.deep, fontSize: 16, fontWeight: 600, lineHeight: 20, align: 'center' },
          failed: { color: colors.ink.soft, fontSize: 16, fontWeight: 600, lineHeight: 20, align: 'center' },
        },
      },
    },
    series: {
      type: 'radar',
      name: title,
      silent: true,
      data: [{ value: items.map(({ score }) => score), name: title }],
      lineStyle: { color: MAIN, width: 2 },
      itemStyle: { color: MAIN, borderWidth: 2 },
      areaStyle: { color: { type: 'linear', x: 0, y: 0, x2: 0, y2: 1, colorStops: [{ offset: 0, color: colors.chart.main }, { offset: 1, color: '#FFFFFF' }] } },
    },
  }
}
