import type { Ref } from 'vue'
import type { Modal } from '@/hooks/useModalPromise'
import { onShow } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { buildInviteLink, InviteType } from '@/features/account/inviteLink'
import { useLoaded } from '@/hooks/useLoaded'
import { useWayOut } from '@/hooks/useWayOut'
import { openPage, replacePage } from '@/utils/route'

const JOIN_PAGE = '/setting/pages/changeOrganization/changeOrganization'

export function useOrganization(dialog: Ref<Modal | undefined>) {
  const goOn = useWayOut()

  const { data: organization, status, load } = useLoaded(async () => {
    const answer = await ApiModel.main.getMyOrganizationInfo().catch((failure) => {
      console.error('获取机构信息失败:', failure)
      throw failure
    })
    if (!answer.data?.authCode)
      goOn(() => replacePage(JOIN_PAGE, { isChange: 1 }))
    return answer
  })
  onShow(load)

  const link = computed(() => organization.value?.authCode ? buildInviteLink(organization.value.authCode, InviteType.organization) : '')

  async function change() {
    if (await dialog.value?.showModal({ content: '确定退出该机构，重新加入新机构吗？', alignStyle: 'left' }))
      openPage(JOIN_PAGE, { isChange: 0 })
  }

  return { organization, link, status, load, change }
}
