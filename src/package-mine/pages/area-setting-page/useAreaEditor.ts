import type { AlertTarget, AreaConfig, GuardActivationInfo } from '@/domain/safety/guarding'
import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { isPlace, placeText } from '@/domain/safety/geography'
import { alertTargetsIn } from '@/domain/safety/guarding'
import { useOpener } from '@/hooks/useOpener'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { LOCATION_OFF_FOR_MEMBER, NO_BUTLER, NO_CONTACT_FOR_MEMBER } from '@/package-mine/components/guarding/notices'
import { leavePage } from '@/utils/leavePage'
import { openPage, readJsonQuery, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { useAreaCentre } from './useAreaCentre'

export const INTERVALS = [5, 10, 15, 20]

export function useAreaEditor() {
  const { dialog, centre, chooseCurrentPlace } = useAreaCentre()
  const form = reactive({ radius: 50, targets: [] as AlertTarget[], reportInterval: 10 as number | undefined })
  const memberId = ref(0)
  const isSelf = computed(() => memberId.value === storage.get('userId'))
  const { tell } = useOpener()
  let edited: AreaConfig | undefined

  onLoad((raw) => {
    const query = readQuery(raw)
    memberId.value = Number(query.targetUserId)
    edited = readJsonQuery(query.currentAreaInfo)
    if (!edited)
      return
    const place = { latitude: edited.centerLat, longitude: edited.centerLng }
    if (isPlace(place))
      Object.assign(centre, place, { name: edited.name })
    Object.assign(form, { radius: edited.radius || form.radius, targets: alertTargetsIn(edited.alertTargets), reportInterval: edited.reportInterval })
  })

  function search() {
    openPage('/package-mine/pages/area-search/index', { targetUserId: memberId.value, location: placeText(centre) })
  }

  /** What keeps the alarm from reaching someone, each with its words to the member himself and to anyone else. */
  function obstaclesOf({ isLocation, hasButler, hasEmergencyContact }: Partial<GuardActivationInfo>) {
    return [
      {
        isThere: Number(isLocation) !== 1,
        forSelf: { content: '用户手表位置授权未打开，需打开手表位置授权', confirmText: '去授权', leadTo: () => openPage('/package-mine/pages/watch-position-auth/index', { isLocation }) },
        forOthers: LOCATION_OFF_FOR_MEMBER,
      },
      { isThere: form.targets.includes('BUTLER') && !hasButler, forSelf: { content: NO_BUTLER, confirmText: '知道了' }, forOthers: NO_BUTLER },
      {
        isThere: form.targets.includes('EMERGENCY') && !hasEmergencyContact,
        forSelf: { content: '当前用户未设置紧急联系人，请设置后再操作', confirmText: '去设置', leadTo: () => openPage('/package-health-self/pages/improve-user-info/index') },
        forOthers: NO_CONTACT_FOR_MEMBER,
      },
    ].filter(({ isThere }) => isThere)
  }

  /** False when the user has first to set something up, or has left the notice unanswered. */
  async function isAgreed(settings: Partial<GuardActivationInfo>) {
    const obstacles = obstaclesOf(settings)
    const [last] = obstacles.slice(-1)
    if (!last)
      return true
    if (!dialog.value)
      return void toast('安全区域未保存，请重新设置')
    if (!isSelf.value)
      return dialog.value?.showModal({ content: obstacles.map(({ forOthers }, index) => `${index + 1}. ${forOthers}`).join('\n'), confirmText: '知道了', showCancel: false, alignStyle: 'left' })
    const { leadTo, ...notice } = last.forSelf
    const isRead = await dialog.value?.showModal({ ...notice, showCancel: false })
    if (isRead)
      leadTo?.()
    return isRead && !leadTo
  }

  const goOn = useWayOut()
  async function save() {
    const { data } = await ApiModel.main.getUserConfig({ targetUserId: memberId.value })
    if (!await isAgreed(data ?? {}))
      return
    const { radius, targets, reportInterval } = form
    const area = { targetUserId: memberId.value, name: centre.name, centerLng: centre.longitude, centerLat: centre.latitude, radius, alertTargets: targets.join(), reportInterval, exitNotify: 1 }
    await (edited?.id ? ApiModel.main.modifyAreaConfig({ ...area, id: edited.id, exitNotify: edited.exitNotify }) : ApiModel.main.createAreaConfig(area))
    tell('saved')
    toast('设置成功')
    goOn(leavePage)
  }

  const { trigger: confirm } = useSubmitGuard(({ lock, unlock }) => {
    if (!centre.name)
      return toast('请先获取位置信息')
    if (!form.targets.length)
      return toast('请选择提醒范围')
    lock()
    return save().finally(unlock)
  })

  return { dialog, centre, form, chooseCurrentPlace, search, confirm }
}
