/** Goes back `delta` pages. A page that was opened from a link has nothing under it, and leads home. */
export function leavePages(delta: number) {
  if (getCurrentPages().length > 1)
    uni.navigateBack({ delta, fail: () => {} }) // It "fails" when the page takes the way back into its own hands.
  else
    uni.reLaunch({ url: '/pages/home/index' })
}

export const leavePage = () => leavePages(1)
