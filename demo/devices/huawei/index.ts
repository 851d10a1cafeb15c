import type { WatchFamily } from '../families'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { watchNameOf } from '../../server/data/cast'

/** A scan finds these watches, but they speak only to the wear kit: demo/phone/huaweiWear.ts. */
export const huaweiFamily: WatchFamily = {
  models: WATCH_MODELS.huawei,
  simulate: watch => ({ mac: watch.mac, advertisement: { name: watchNameOf(watch) }, services: {} }),
}
