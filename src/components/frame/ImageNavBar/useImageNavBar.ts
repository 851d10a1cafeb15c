import { onMounted } from 'vue'
import { getPhoneProfile } from '#phone/profile'

export interface BarReport { detail: string }

interface Emit {
  (event: 'getMenuButtonInfo', report: BarReport): void
  (event: 'getHeaderHeight', report: BarReport): void
  (event: 'navBarHeight', report: BarReport): void
}

const START_PAGE = '/pages/start/start'
const USUAL_HEIGHT = 44

/** Only a mini-programme has one, and before its window is laid out it answers with zeros. */
function askForMenuButton() {
  try {
    const rectangle = uni.getMenuButtonBoundingClientRect?.()
    return rectangle?.height ? rectangle : undefined
  }
  catch (failure) {
    console.warn('获取胶囊按钮位置失败', failure)
  }
}

/** In px. The title bar is as high as puts the platform's menu button into its middle. */
function measureBar() {
  const { statusBarHeight } = getPhoneProfile()
  const { windowWidth } = uni.getWindowInfo()
  const reported = askForMenuButton()
  const menuButton = reported ?? { top: statusBarHeight + 8, height: 32, width: 80, left: windowWidth - 90, right: windowWidth - 10, bottom: statusBarHeight + 40 }
  return {
    statusBarHeight,
    titleBarHeight: reported ? 2 * (reported.top - statusBarHeight) + reported.height : USUAL_HEIGHT,
    menuButton,
    /** What the menu button takes of the bar's right end. */
    menuRoom: reported ? windowWidth - reported.left : 0,
  }
}

function goBack() {
  try {
    if (getCurrentPages().length === 1)
      uni.reLaunch({ url: START_PAGE })
    else
      uni.navigateBack({ fail: () => {} }) // It "fails" when the page takes the way back into its own hands.
  }
  catch (failure) {
    console.warn('页面返回失败，使用默认返回方式:', failure)
    uni.navigateBack({ fail: () => uni.redirectTo({ url: START_PAGE }) })
  }
}

export function useImageNavBar(props: { plain?: boolean }, emit: Emit) {
  const metrics = measureBar()
  const { statusBarHeight, titleBarHeight, menuButton } = metrics

  onMounted(() => {
    if (props.plain)
      return emit('getHeaderHeight', { detail: ` ${statusBarHeight + titleBarHeight}` })
    emit('getMenuButtonInfo', { detail: JSON.stringify(menuButton) })
    emit('getHeaderHeight', { detail: ` ${statusBarHeight}` })
    emit('navBarHeight', { detail: ` ${titleBarHeight}` })
  })

  return { ...metrics, goBack }
}
