import { onShow } from '@dcloudio/uni-app'
import { useAppEvent } from './useAppEvent'
import { usePageShown } from './usePageShown'

/** For what a form changes under a page that is shown again before the form's answer has come. */
export function onSavedLate(load: () => unknown) {
  const isShown = usePageShown()
  useAppEvent('savedLate', () => isShown.value && load())
}

/** For a page that stays open under others: loads on every show, and again when a form has saved something after the user had gone back from it. */
export function loadOnShow(load: () => unknown) {
  onShow(load)
  onSavedLate(load)
}
