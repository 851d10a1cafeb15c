import { onLoad } from '@dcloudio/uni-app'
import { reactive, ref } from 'vue'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useAppEvent } from '@/hooks/useAppEvent'
import { findPageInStack } from '@/utils/functions/pages'
import { openPage, readQuery, replacePage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'

const RECORDS = '/setting/pages/tongueRecords/tongueRecords'

function nameProblem(name: string) {
  const { length } = name.trim()
  if (!length)
    return '用户姓名不能为空'
  return length > 10 ? '用户姓名不超过10个字' : ''
}

function ageProblem(text: string) {
  const age = Number(text)
  if (Number.isNaN(age))
    return '年龄不能为空'
  if (age <= 0)
    return '年龄必须大于0'
  return age > 120 ? '年龄不得超过120岁 ' : ''
}

/** Whose tongue it is. It need not be the user's own. */
export function useTongueOwner() {
  const { name, sex, age } = readUserInfoBean()?.user ?? {}
  const form = reactive({ name: name ?? '', sex: Number(sex) || 1, age: String(age ?? '') })
  const problems = ref({ name: '', age: '' })
  let orderNo: string | undefined
  let hasSentPhotos = false

  onLoad(raw => orderNo = readQuery(raw).orderNo)
  useAppEvent('tongue-submitted', (sent) => {
    if (`${sent.orderNo}` === orderNo)
      hasSentPhotos = true
  })

  // Coming back from the order, the user has no more to do here.
  loadOnShow(() => {
    if (!hasSentPhotos)
      return
    const { page, delta } = findPageInStack(RECORDS)
    if (page)
      uni.navigateBack({ delta })
    else
      replacePage(RECORDS)
  })

  function start() {
    problems.value = { name: nameProblem(form.name), age: ageProblem(form.age) }
    if (!problems.value.name && !problems.value.age)
      openPage('/health/pages/takePhotos/takeAppPhotos', { userName: form.name.trim(), age: Number(form.age), sex: form.sex, orderNo, isFirst: 0 })
  }

  return { form, problems, start }
}
