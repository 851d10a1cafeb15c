import type { Ref } from 'vue'
import type { FamilyMember } from '@/domain/family/family'
import type { Modal } from '@/hooks/useModalPromise'
import { onBackPress } from '@dcloudio/uni-app'
import { computed, reactive, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useLoaded } from '@/hooks/useLoaded'
import { toast } from '@/utils/toast'
import { badgeText } from '@/utils/tools/format'

export function useFamilyList(dialog: Ref<Modal | undefined>) {
  const { data: members, status, load: loadMembers } = useLoaded(() => ApiModel.main.getFamliyList({}), [])
  const { data: applyCount, load: loadApplyCount } = useLoaded(() => ApiModel.setting.getApplyCount(), 0)
  const load = () => Promise.all([loadMembers(), loadApplyCount()])
  loadOnShow(load)

  async function unlink({ id }: FamilyMember) {
    if (!await dialog.value?.showModal({ content: '是否确认解绑' }))
      return
    await ApiModel.setting.deteleFamily({ id })
    toast('解绑成功', { icon: 'success' })
    await loadMembers()
  }

  const remark = reactive({ isOpen: false, member: undefined as FamilyMember | undefined, text: '', isMissing: false })
  watch(() => remark.text, () => remark.isMissing = false, { flush: 'sync' })

  function editRemark(member: FamilyMember) {
    Object.assign(remark, { isOpen: true, member, text: '', isMissing: false })
  }

  /** False when the dialog was not open. */
  function closeRemark() {
    const wasOpen = remark.isOpen
    remark.isOpen = false
    return wasOpen
  }
  onBackPress(({ from }) => from === 'backbutton' && closeRemark())

  async function saveRemark() {
    const fCall = remark.text.trim()
    remark.isMissing = !fCall
    // The dialog still takes taps while it fades.
    if (!fCall || !remark.member || !closeRemark())
      return
    const { id, userJointId, type } = remark.member
    await ApiModel.setting.modifyFamilyRemark({ id, userJointId, fCall, type })
    toast('修改成功', { icon: 'success' })
    await loadMembers()
  }

  return { members, status, badge: computed(() => badgeText(applyCount.value)), load, unlink, remark, editRemark, closeRemark, saveRemark }
}
