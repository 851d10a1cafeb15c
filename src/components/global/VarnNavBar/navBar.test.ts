import { expect, it } from 'vitest'
import { host } from '~tests/unit/host'
import { alphaAt, gradientEnds } from './background'
import { goBack } from './goBack'

it.each([
  [['#FFF', '#25C8D0'], ['rgba(255,255,255,0.5)', 'rgba(37,200,208,0.5)']],
  [['#0a0'], ['rgba(0,170,0,0.5)', 'rgba(0,170,0,0.5)']],
  [['Red', '#ffffff80'], ['red', '#ffffff80']],
  ['#ffffff', ['#ffffff', '#ffffff']],
])('fades only the hex colours of a list: %j', (background, ends) => {
  expect(gradientEnds(background, 0.5)).toEqual(ends)
})

it('fades in with the scroll offset', () => {
  expect([-20, 0, 100, 150, 300, 450].map(offset => alphaAt(offset))).toEqual([0, 0, 0.33, 0.5, 1, 1])
  expect(alphaAt(30, 120)).toBe(0.25)
})

it.each([
  [false, {}, 'navigateBack 1'],
  [false, { backPage: 'pages/mine/index', backNavigateType: 'switchTab' }, 'switchTab /pages/mine/index'],
  [true, { backPage: 'pages/mine/index' }, 'reLaunch /pages/home/index'],
  [true, { backHomePage: '' }, 'navigateBack 1'],
] as const)('goes back (only page: %s, %j) by %s', (isOnlyPage, ways, navigation) => {
  goBack(isOnlyPage, { backPage: '', backNavigateType: 'navigateTo', backHomePage: 'pages/home/index', backHomeNavigate: 'reLaunch', ...ways })
  expect(host.navigations).toEqual([navigation])
})
