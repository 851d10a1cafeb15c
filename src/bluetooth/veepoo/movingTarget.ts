// The goals travel to the watch with the user's body data, so every new link needs them again.
import { storage } from '@/utils/storage'

export interface VeepooMovingTarget {
  targetSteps: number
  /** In hours. */
  targetSleep: number
}

function completed(target: Partial<VeepooMovingTarget> | undefined, fallback: VeepooMovingTarget): VeepooMovingTarget {
  return { targetSteps: Number(target?.targetSteps) || fallback.targetSteps, targetSleep: Number(target?.targetSleep) || fallback.targetSleep }
}

export function readMovingTarget() {
  return completed(storage.get('VPMovingDataCache'), { targetSteps: 10_000, targetSleep: 8 })
}

/** A goal that is missing or 0 stays as it was. */
export function saveMovingTarget(target?: Partial<VeepooMovingTarget>) {
  const saved = completed(target, readMovingTarget())
  storage.set('VPMovingDataCache', saved)
  return saved
}
