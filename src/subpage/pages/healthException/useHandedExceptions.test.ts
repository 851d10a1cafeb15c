import { expect, it } from 'vitest'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useHandedExceptions } from './useHandedExceptions'

const list = [{ values: '150/95', time: 1747009800 }]
const open = (text: string) => mountPage(useHandedExceptions, { list: encodeURIComponent(text), dataType: '6', descTitle: '一级高血压', bloodFatType: '0' }).state

it('shows the list of its address under the given title', () => {
  const { points, dataType } = open(JSON.stringify(list))
  expect([points.value, dataType.value, host.titles]).toEqual([list, 6, ['一级高血压']])
})

it.each(['[{', '{}'])('stays empty and untitled for the list %s', (text) => {
  const { points, dataType, title } = open(text)
  expect([points.value, dataType.value, title.value]).toEqual([[], 1, ''])
})
