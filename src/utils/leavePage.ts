/** Goes back one page. A page that was opened from a link has nothing under it, and leads home. */
export function leavePage() {
  if (getCurrentPages().length > 1)
    uni.navigateBack({ fail: () => {} }) // It "fails" when the page takes the way back into its own hands.
  else
    uni.reLaunch({ url: '/pages/home/index' })
}
