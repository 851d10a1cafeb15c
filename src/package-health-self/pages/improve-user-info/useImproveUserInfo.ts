/*
 * Runs the form in which a user completes his profile. The loaded settings fill `form`, the region
 * picker and the medical history page write into it, and `save` trims and checks it before `send`
 * uploads a new picture and sends the whole record. Once the stored profile is refreshed, other
 * pages are told and the page is left. `status` guards all this: without a loaded record that has
 * an id, nothing is saved.
 */
import type { MedicalHistory } from '@/domain/account/medicalHistory'
import type { AreaNode } from '@/domain/account/region'
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, watch } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { historyParamsOf } from '@/domain/account/medicalHistory'
import { emitAppEvent } from '@/events'
import { defaultAvatar } from '@/features/account/avatar'
import { pickAvatarImage } from '@/features/account/pickAvatarImage'
import { backAfterBind } from '@/features/devices/backAfterBind'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useUserStore } from '@/store/modules/user'
import { leavePage } from '@/utils/leavePage'
import { openPage, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'
import { isAndroid } from '@/utils/tools/system'
import { profileFormOf, profileProblem, trimmed } from './profileForm'

/** The address of the uploaded picture; nothing when the user has been told why there is none. */
async function uploadAvatar(path: string) {
  const upload = ApiModel.main.uploadMultipleImagesFile({}, path)
  // In place of the upload's own text. The upload closes it.
  uni.showLoading({ title: '上传中...' })
  // Failures end here as values, not rejections. Whatever the two handlers return must be falsy,
  // since `send` takes anything else for an address.
  return upload.then(({ data }) => data?.[0] || toast('头像上传失败'), failure => explainFailure(failure, '头像上传出错'))
}

export function useImproveUserInfo() {
  const userStore = useUserStore()
  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const form = ref(profileFormOf())
  /** The local path of a picture that is not uploaded yet. */
  const pickedAvatar = ref('')
  const isPickingRegion = ref(false)
  let query: PageQuery = {}

  const settings = useLoaded(() => userStore.getUserSettings())
  // A failure here does not count in `status`, so the form stays usable; `openRegions` tries again
  // when the list is needed.
  const regions = useLoaded(() => ApiModel.main.getAreaCode(), [])
  // Without its id the record can't be saved.
  const status = computed(() => settings.status.value === 'loaded' && !form.value.id ? 'failed' : settings.status.value)
  const load = () => Promise.all([settings.load(), regions.load()])

  // Runs at once when the data changes. A later flush could leave a moment in which the settings
  // count as loaded while the form still lacks its id, and `status` would say 'failed'. New data
  // replaces whatever was typed.
  watch(settings.data, loaded => form.value = profileFormOf(loaded?.user ?? {}), { flush: 'sync' })
  onLoad((options) => {
    query = readQuery(options)
    load()
  })

  async function chooseAvatar() {
    // A rejected choice, such as a cancelled one, becomes null, and the line below then keeps the
    // earlier picture.
    const picked = await (isAndroid() ? pickAvatarImage() : uni.chooseImage({ count: 1, sourceType: ['album', 'camera'] }).catch(() => null))
    pickedAvatar.value = (picked && picked.tempFilePaths?.[0]) || pickedAvatar.value
  }

  async function openRegions() {
    // Only a failed list is asked for again; if it fails once more, the picker stays closed.
    if (regions.status.value === 'failed')
      await regions.load()
    isPickingRegion.value = regions.status.value !== 'failed'
  }

  function setRegion(path: AreaNode[]) {
    // The path runs from province to district. A shorter one clears the rest: with two nodes,
    // `district` and `districtCode` become empty and `profileProblem` asks for the region.
    for (const [index, level] of (['province', 'city', 'district'] as const).entries()) {
      form.value[level] = path[index]?.areaName ?? ''
      form.value[`${level}Code`] = path[index]?.areaId ?? ''
    }
  }

  function takeHistory(history?: MedicalHistory) {
    if (!history)
      return
    // Takes over just these fields, with `historyMedic` stored as `historyName`. Both the app
    // event and the history page's own callback end here, and assigning the same values twice
    // changes nothing.
    const { tumour, other, diseaseList, historyId, historyMedic } = history
    Object.assign(form.value, { tumour, other, diseaseList, historyId, historyName: historyMedic })
  }
  useAppEvent('updateMedicalHistory', takeHistory)

  /** False when the user has been told why it is not saved. */
  async function send() {
    // A copy, so the uploaded address does not reach the form. The picked path is kept as well, so
    // a retry after a failed save uploads the picture again.
    const record = { ...form.value }
    if (pickedAvatar.value) {
      const address = await uploadAvatar(pickedAvatar.value)
      if (!address)
        return false
      record.avatarUrl = address
    }
    try {
      // Height and weight go out as texts with two decimals, '171' as '171.00', while the profile
      // is refreshed with the values as typed.
      await ApiModel.main.updateUserInfo({ ...record, height: Number(record.height).toFixed(2), weight: Number(record.weight).toFixed(2), loading: '正在保存' })
    }
    catch (failure) {
      explainFailure(failure, '网络异常，请重试')
      return false
    }
    await userStore.refreshProfile(record)
    return true
  }

  // It stays locked once it has succeeded: a second tap would go back a second page.
  const { trigger: save, locked: isSaving } = useSubmitGuard(async ({ lock, unlock }) => {
    if (status.value !== 'loaded')
      return
    const record = trimmed(form.value)
    const complaint = profileProblem(record)
    if (complaint)
      return tellProblem(complaint)
    // `send` reads the form and not this record, so the trimmed values must be put there first.
    form.value = record
    lock()
    // The user already knows the reason, so this only frees the button.
    if (!await send())
      return unlock()

    emitAppEvent('updateInfo-health', 'updateInfo-health')
    emitAppEvent('updateInfo-mine', 'updateInfo-mine')
    emitAppEvent('refresh-integral', '')
    emitAppEvent('refresh-integral-mine', '')
    // A binding ends with its own message and its own way back, so it returns before the usual
    // toast. Query values are texts, hence the comparison with '1'.
    if (query.from === 'BINDED_WATCH')
      return goOn(() => backAfterBind('绑定成功', { isBindedFourG: query.is4g === '1' }), 0, '保存成功')
    toast('保存成功', { icon: 'success' })
    // The delay leaves time to read the toast.
    goOn(leavePage, 1500)
  })

  function openHistory() {
    // What he changes there would come too late for the save under way.
    if (isSaving.value)
      return
    const params = { ...historyParamsOf(form.value), isSave: true, formType: 0, userId: form.value.id }
    openPage('/package-health/pages/medical-history/index', { params }, { medicalHistoryUpdate: takeHistory })
  }

  return {
    form,
    status,
    load,
    avatar: computed(() => pickedAvatar.value || form.value.avatarUrl || defaultAvatar(form.value.sex)),
    chooseAvatar,
    regionTree: regions.data,
    isPickingRegion,
    openRegions,
    setRegion,
    openHistory,
    save,
  }
}
