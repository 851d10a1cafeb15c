/*
 * Checks how a guide gets its texts and its answer, from the system's dialog or from a host
 * mounted in the page. The count of mounted hosts is shared by the whole module and decides
 * between the two, so a test that mounts one has to unmount it.
 */
import type { PermissionGuideRequest } from './guide'
import { describe, expect, it, onTestFinished, vi } from 'vitest'
import { onAppEvent } from '@/events'
import { host } from '~tests/unit/host'
import { setPermissionGuideHostMounted, showPermissionGuide } from './guide'

const defaults = { title: '温馨提醒', content: '需要相机', confirmText: '去设置', cancelText: '取消', showCancel: true }

describe('showPermissionGuide', () => {
  it('fills in only what the caller left out', async () => {
    // An empty title is a value and stays, while an explicit undefined gets the default. The
    // colour has no default and passes through to the dialog.
    expect(await showPermissionGuide('需要相机', { title: '', confirmText: undefined, confirmColor: '#25C8D0' })).toBe(true)
    expect(host.modals).toMatchObject([{ ...defaults, title: '', confirmColor: '#25C8D0' }])
  })

  it('takes a dialog that fails to show for a cancel', async () => {
    vi.spyOn(uni, 'showModal').mockImplementation((options?: UniNamespace.ShowModalOptions) => options?.fail?.({}) as never)
    expect(await showPermissionGuide('需要相机')).toBe(false)
  })

  it('asks a mounted host in place of the dialog, and keeps the first answer', async () => {
    const requests: PermissionGuideRequest[] = []
    onAppEvent('VARN_PERMISSION_GUIDE', request => requests.push(request))
    // An unmount too many must not hide the host that mounts next.
    setPermissionGuideHostMounted(false)
    setPermissionGuideHostMounted(true)
    onTestFinished(() => setPermissionGuideHostMounted(false))

    const answer = showPermissionGuide('需要相机')
    requests[0].onResult(false)
    // A promise settles once, so this second answer changes nothing.
    requests[0].onResult(true)
    expect(await answer).toBe(false)
    expect(requests).toMatchObject([defaults])
    expect(host.modals).toEqual([])

    // Back at zero hosts, the next guide must appear in the dialog again.
    setPermissionGuideHostMounted(false)
    await showPermissionGuide('需要相机')
    expect(host.modals).toHaveLength(1)
  })
})
