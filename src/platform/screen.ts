/** Or lets it turn off again. Browsers have no such call. */
export function keepScreenOn(on: boolean) {
  uni.setKeepScreenOn?.({ keepScreenOn: on, fail: failure => console.warn('屏幕常亮设置失败', failure) })
}
