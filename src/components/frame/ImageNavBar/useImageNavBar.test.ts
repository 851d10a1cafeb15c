import { afterEach, expect, it, vi } from 'vitest'
import { setSystem } from '~demo/phone/profile'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useImageNavBar } from './useImageNavBar'

const USUAL = { top: 28, height: 32, width: 80, left: 300, right: 380, bottom: 60 }
const REPORTED = { top: 24, height: 32, width: 87, left: 281, right: 368, bottom: 56 }

function mountBar(plain: boolean, getMenuButtonBoundingClientRect?: () => object) {
  setSystem('android', { statusBarHeight: 20 })
  vi.stubGlobal('uni', { ...uni, getMenuButtonBoundingClientRect })
  const reports: string[] = []
  return { reports, ...mountPage(() => useImageNavBar({ plain }, (event, { detail }) => void reports.push(`${event}:${detail}`))).state }
}
afterEach(() => vi.unstubAllGlobals())

function fails(): never {
  throw new Error('not now')
}

it.each([
  ['no menu button', undefined, USUAL, 44],
  ['a failing one', fails, USUAL, 44],
  ['one without a size', () => ({ ...REPORTED, top: 0, height: 0 }), USUAL, 44],
  ['a menu button', () => REPORTED, REPORTED, 40],
])('tells its heights with %s', (_, ask, rectangle, height) => {
  expect(mountBar(false, ask).reports).toEqual([`getMenuButtonInfo:${JSON.stringify(rectangle)}`, 'getHeaderHeight: 20', `navBarHeight: ${height}`])
  expect(mountBar(true, ask).reports).toEqual([`getHeaderHeight: ${20 + height}`])
})

it.each([[1, 'reLaunch /pages/start/start'], [2, 'navigateBack 1']])('with %i open pages its way back is %s', (count, navigation) => {
  host.pages = Array.from({ length: count }, () => ({ route: 'any' }))
  mountBar(false).goBack()
  expect(host.navigations).toEqual([navigation])
})
