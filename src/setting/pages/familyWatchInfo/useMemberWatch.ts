import type { FamilyMember, FamilyMemberInfo } from '@/domain/family/family'
import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { hasWatch } from '@/domain/account/user'
import { watchPictureOf } from '@/features/devices/watchPictures'
import { useLoaded } from '@/hooks/useLoaded'
import { orDashes } from '@/utils/numbers'
import { readJsonQuery, readQuery } from '@/utils/route'

/** Nothing for a member without a watch. */
export function watchOf(member: FamilyMemberInfo) {
  const { deviceType, watchName, deviceId, adornState } = member
  if (!hasWatch(member))
    return undefined
  const lines = [`设备名称：${orDashes(watchName)}`, `设备编号: ${orDashes(deviceId)}`]
  if (deviceType !== 'U32')
    lines.push(`实时状态：${orDashes(adornState)}`)
  return { picture: watchPictureOf(deviceType), lines }
}

export function useMemberWatch() {
  let member: FamilyMember | undefined
  const { data: info, status, load } = useLoaded(async () =>
    member ? ApiModel.setting.getFamilyInfo({ id: member.id, userId: member.userJointId }) : { data: null })

  onLoad((query) => {
    member = readJsonQuery(readQuery(query).bean)
    load()
  })

  return { info, memberWatch: computed(() => info.value && watchOf(info.value)), status, load }
}
