import type { Subject } from './subjects'

/** A row of a settings list as it looks now. Besides its label it shows what is set. */
export interface FeatureRow extends Subject {
  /** Under the label. */
  detail?: string
  status?: string
  /** The colour of the status, or the position of the switch. */
  isOn?: boolean
  /** A firmware that the watch doesn't have yet. */
  isNew?: boolean
  hasSwitch?: boolean
  /** One of a few, all in view. */
  options?: { value: number, label: string }[]
  chosen?: number
  isDisabled?: boolean
  /** A switch is tapped, too. */
  tap?: () => unknown
  choose?: (value: number) => unknown
}

/** `undefined` has not been read. */
export const stateText = (isOn?: boolean) => isOn === undefined ? '--' : isOn ? '已开启' : '已关闭'
