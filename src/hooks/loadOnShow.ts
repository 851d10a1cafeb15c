import { onShow } from '@dcloudio/uni-app'
import { useAppEvent } from './useAppEvent'
import { usePageShown } from './usePageShown'

/** For a page that stays open under others: loads on every show, and again when a form has saved something after the user had gone back from it. */
export function loadOnShow(load: () => unknown) {
  const isShown = usePageShown()
  onShow(load)
  useAppEvent('savedLate', () => isShown.value && load())
}
