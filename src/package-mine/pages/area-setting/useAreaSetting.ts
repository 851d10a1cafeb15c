import type { AreaConfig } from '@/domain/safety/guarding'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { LOCATION_OFF_FOR_MEMBER, NO_BUTLER } from '@/package-mine/components/guarding/notices'
import { useGuardedMembers, useMemberAnswer } from '@/package-mine/components/guarding/useGuardedMembers'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

export function useAreaSetting() {
  const dialog = ref<Modal>()
  const guarded = useGuardedMembers()
  const { memberId, isSelf, activation } = guarded
  const areas = useMemberAnswer(memberId, ApiModel.main.getAreaSettingList)
  // What an earlier list said may have changed: who is offered a new area on its word would make a second one.
  watch(areas.status, status => status === 'failed' && areas.forget(), { flush: 'sync' })
  const area = computed(() => areas.answer.value?.data?.[0])
  /** Whether it is known that the chosen member has none, or that there is no one to have one. */
  const hasNoArea = computed(() => memberId() ? !!areas.answer.value && !area.value : guarded.status.value === 'loaded')

  async function reload() {
    const before = memberId()
    await guarded.load()
    if (memberId() === before)
      await Promise.all([activation.load(), areas.load()])
  }
  loadOnShow(reload)

  const notify = (content: string, confirmText: string) => dialog.value?.showModal({ content, confirmText, showCancel: false })

  /** Only the wearer himself can let his watch report where it is. */
  async function askForLocation(isLocation?: number) {
    if (!isSelf.value)
      await notify(LOCATION_OFF_FOR_MEMBER, '知道了')
    else if (await notify('用户手表位置授权未打开，需打开手表位置授权', '去授权'))
      openPage('/package-mine/pages/watch-position-auth/index', { isLocation })
  }

  async function setExitNotify(record: AreaConfig, exitNotify: number) {
    const before = record.exitNotify
    record.exitNotify = exitNotify
    try {
      await ApiModel.main.modifyAreaStatus({ id: record.id, exitNotify })
    }
    catch (failure) {
      record.exitNotify = before
      throw failure
    }
    await areas.load()
  }

  const { trigger: toggle } = useSubmitGuard(async ({ lock, unlock }, record: AreaConfig) => {
    const settings = activation.answer.value
    if (!settings)
      return activation.load()
    const { isLocation, hasButler } = settings.data ?? {}
    if (Number(isLocation) !== 1)
      return askForLocation(isLocation)
    const notice = hasButler ? undefined : notify(NO_BUTLER, '知道了')
    lock()
    await setExitNotify(record, record.exitNotify === 1 ? 0 : 1).finally(unlock)
    // Whoever has read the notice confirms the switch as it stands.
    if (await notice && area.value)
      await setExitNotify(area.value, area.value.exitNotify)
  })

  function openForMember(path: string, query = {}, events = {}) {
    if (memberId())
      openPage(path, { targetUserId: memberId(), ...query }, events)
    else
      toast('请先选择家人')
  }

  return {
    ...guarded,
    dialog,
    areas,
    area,
    hasNoArea,
    reload,
    toggle,
    openEditor: () => openForMember('/package-mine/pages/area-setting-page/index', { currentAreaInfo: area.value }, { saved: areas.forget }),
    openRecords: () => openForMember('/package-mine/pages/out-records/index'),
  }
}
