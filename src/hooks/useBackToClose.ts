import { onBackPress } from '@dcloudio/uni-app'

/** While a sheet or overlay is open, the back key closes it and keeps the page, with all that was typed there. */
export function useBackToClose(isOpen: () => boolean, close: () => void) {
  onBackPress(({ from }) => {
    if (from !== 'backbutton' || !isOpen())
      return false
    close()
    return true
  })
}
