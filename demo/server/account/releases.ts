import type { Release } from '@/services/appUpdate'
import { table } from '../state'

const newest = { version: '1.0.0', notes: ['血压、血糖记录的字更大，看得更清楚', '手表连接更快、更稳定', '修复了一些已知问题'] }

/** The update file. These are the demo's own version: `demo.setSystem('android', { appVersion: '0.9.0' })` and a reload bring the prompt. */
export const releases = table<Release>(() => [
  { ...newest, platform: 'android', storeUrl: 'market://details?id=example.kestova' },
  { ...newest, platform: 'ios', storeUrl: 'itms-apps://store.kestova.example/app/id0' },
  { ...newest, platform: 'harmony', storeUrl: 'store://store.kestova.example/app/detail?id=example.kestova' },
])
