import type { Sex } from '@/domain/account/user'
import { onLoad } from '@dcloudio/uni-app'
import { reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { minimumAgeProblem } from '@/domain/account/body'
import { pickAvatarImage } from '@/features/account/pickAvatarImage'
import { refuseUnusable } from '@/features/devices/refuseUnusable'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { globalData } from '@/store/globalData'
import { useUserStore } from '@/store/modules/user'
import { getAge } from '@/utils/DateUtils'
import { readQuery } from '@/utils/route'

export function useSimpleInfo() {
  const userStore = useUserStore()
  const form = reactive({ name: '', sex: '1' as Sex, birthday: '', birthdayType: 2 })
  /** The local path of the chosen picture. */
  const picture = ref('')
  const credentials = { phone: '', userPwd: '' }

  onLoad((query) => {
    credentials.phone = readQuery(query).phone ?? ''
    credentials.userPwd = globalData.newAccountPassword
    globalData.newAccountPassword = ''
  })

  async function choosePicture() {
    const picked = await pickAvatarImage()
    picture.value = (picked && picked.tempFilePaths?.[0]) || picture.value
  }

  function problem() {
    if (!form.name.trim())
      return '请输入用户名'
    if (!form.birthday)
      return '请选择生日'
    return minimumAgeProblem(getAge(form.birthday))
  }

  async function save() {
    const id = userStore.userId
    const avatar = picture.value ? { avatarUrl: (await ApiModel.main.uploadImg(undefined, picture.value)).data.fileId } : {}
    await ApiModel.main.updateUserInfo({ ...form, ...avatar })

    // Without a password the session that has just saved the profile goes on.
    if (credentials.userPwd)
      await userStore.passwordLogin(credentials)
    else
      await userStore.refreshProfile({ id, ...form, ...avatar })
    await userStore.getUserConfigAndLimit()
    globalData.userId = userStore.userId ?? 0
    globalData.isLoggedIn ||= globalData.reloadTab
  }

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }, leave: () => void) => {
    const complaint = problem()
    if (complaint)
      return tellProblem(complaint, form.name.trim() ? '出生日期' : '姓名')
    lock()
    await save().finally(unlock)
    goOn(leave, 0, '保存成功')
  })

  return {
    form,
    picture,
    choosePicture,
    bindWatch: async () => await refuseUnusable() || submit(() => uni.redirectTo({ url: '/package-health/pages/basic-info/index' })),
    finish: () => submit(() => uni.switchTab({ url: '/pages/home/index' })),
  }
}
