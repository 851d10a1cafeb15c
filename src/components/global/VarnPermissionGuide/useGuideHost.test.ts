import { expect, it } from 'vitest'
import { shallowRef } from 'vue'
import { useModalPromise } from '@/hooks/useModalPromise'
import { showPermissionGuide } from '@/utils/permissionNew/guide'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useGuideHost } from './useGuideHost'

it('answers every guide once, and leaves them to the system when its page is closed', async () => {
  const { state: popup, unload } = mountPage(() => {
    const popup = useModalPromise()
    useGuideHost(shallowRef(popup))
    return popup
  })
  const answers = [showPermissionGuide('需要相机'), showPermissionGuide('需要相册', { showCancel: false })]
  expect(popup.options.value).toMatchObject({ content: '需要相册', confirmText: '去设置', showCancel: false })
  popup.confirm()
  answers.push(showPermissionGuide('需要定位'))
  unload()
  expect(await Promise.all(answers)).toEqual([false, true, false])

  await showPermissionGuide('需要蓝牙')
  expect(host.modals).toMatchObject([{ content: '需要蓝牙' }])
})

it('refuses while its popup is not in place', async () => {
  const { unload } = mountPage(() => useGuideHost(shallowRef()))
  expect(await showPermissionGuide('需要相机')).toBe(false)
  unload()
})
