import { expect, it } from 'vitest'
import { tooltipAt } from '~tests/unit/tooltip'
import { pulseWaveHours } from './pulseWaves'
import { stackBarOption } from './stackBars'

const at = (time: string, measureResult: number | string) => ({ ts: Date.parse(`2026-06-16T${time}+08:00`), measureResult })
const optionOf = (...dataList: { ts: number | string, measureResult: number | string }[]) => stackBarOption(pulseWaveHours({ dataList }))

it('counts each result by the hour, and opens on the last hour that has any', () => {
  const option = optionOf(at('01:10', 1), at('01:40', '2'), at('22:15', 1), at('22:20', 4), { ts: 'x', measureResult: 1 })
  expect([1, 2, 22].map(hour => tooltipAt(option, hour))).toEqual([' 2次测量\n①未见异常: 1次\n②疑似早搏: 1次', '', ' 1次测量\n①未见异常: 1次'])
  expect(option.dataZoom).toMatchObject({ startValue: 16, endValue: 22 })
  expect(optionOf(at('01:10', 4)).dataZoom).toMatchObject({ startValue: 17, endValue: 23 })
})

it('tells the value and the grade of a single bar', () => {
  const option = stackBarOption({ xData: ['周一', '周二'], yData: [7, Number.NaN], unit: '次', statusText: value => value > 5 ? '偏多' : '正常' })
  expect([0, 1].map(slot => tooltipAt(option, slot))).toEqual(['7次\n周一  偏多', ''])
})
