/*
 * Maps model codes to driver classes, so that a connection can pick its driver by the `deviceType`
 * of the watch. The table is built once, on import, from the models of each family listed here.
 */
import type { WatchManager } from '../driver/contract'
import type { WatchFamily } from '@/domain/watch/watchModels'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { HuaweiWatchManager } from '../huawei/HuaweiWatchManager'
import { T1WatchManager } from '../t1/T1WatchManager'
import { VeepooWatchManager } from '../veepoo/VeepooWatchManager'
import { X3WatchManager } from '../x3/X3WatchManager'

type DriverClass = new () => WatchManager

/** A new family of watches needs its models in `WATCH_MODELS`, a driver, and a line here. */
const driverOfFamily = {
  veepoo: VeepooWatchManager,
  t1: T1WatchManager,
  x3: X3WatchManager,
  huawei: HuaweiWatchManager,
} satisfies Partial<Record<WatchFamily, DriverClass>>

export type AnyWatchManager = WatchManager | InstanceType<typeof driverOfFamily[keyof typeof driverOfFamily]>

/**
 * A family with the models A and B gives two entries with the same class. The value type includes
 * `undefined` because a lookup may miss, which makes callers check. The object stays writable, and
 * tests put their own driver in it.
 */
export const watchManagerByDeviceType: Record<string, DriverClass | undefined> = Object.fromEntries(
  Object.entries<DriverClass>(driverOfFamily).flatMap(([family, driver]) => WATCH_MODELS[family as WatchFamily].map(model => [model, driver])),
)
