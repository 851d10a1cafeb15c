import type { DatedEcgRecord } from '@/domain/vitals/ecg'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { SEX_OPTIONS } from '@/domain/account/user'
import { ECG_FINDINGS, isNormalEcg } from '@/domain/vitals/ecg'
import { envConfig } from '@/utils/envConfig'
import { openPage, readJsonQuery, readQuery } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { toast } from '@/utils/toast'

export function useEcgReport() {
  const record = ref<Partial<DatedEcgRecord>>({})
  const hasImageFailed = ref(false)
  const user = readUserInfoBean()?.user

  onLoad((query) => {
    const given = readJsonQuery<DatedEcgRecord>(readQuery(query).data)
    if (!given)
      console.warn('页面加载异常：', '心电记录无法读取')
    record.value = given ?? {}
  })

  const imgUrl = computed(() => {
    const { fileUrl } = record.value
    if (!fileUrl)
      return ''
    return /wxfile:\/\/|http/.test(fileUrl) ? fileUrl : envConfig.getHost() + fileUrl
  })

  const hasFinding = computed(() => !!record.value.state && !isNormalEcg(record.value.state))

  const facts = computed(() => [
    { caption: '心率', value: record.value.hrData || '--', unit: '次/分' },
    { caption: '性别', value: SEX_OPTIONS.find(({ value }) => value === String(user?.sex))?.label ?? '未知', unit: '' },
    { caption: '年龄', value: user?.age || '--', unit: '岁' },
  ])

  function tapImage() {
    if (hasImageFailed.value)
      hasImageFailed.value = false
    else if (imgUrl.value)
      uni.previewImage({ urls: [imgUrl.value] })
    else
      toast('图片不存在')
  }

  const explain = (index: number) => openPage('/program/pages/historicalEcgInfo/historicalEcgInfo', { type: index + 1, text: ECG_FINDINGS[index] })

  return { record, hasFinding, imgUrl, hasImageFailed, facts, tapImage, explain }
}
