import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { RIGHTS_DOCUMENT } from '@/domain/membership/equity'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useReadingCountdown } from '@/hooks/useReadingCountdown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { leavePage } from '@/utils/leavePage'
import { storage } from '@/utils/storage'

function useTimedDocument({ type, title }: typeof RIGHTS_DOCUMENT[keyof typeof RIGHTS_DOCUMENT]) {
  const { data, status, load } = useLoaded(() => ApiModel.setting.getAgreement({ type }))
  const content = computed(() => [data.value].flat()[0]?.content ?? '')
  const { secondsLeft, isOver, start } = useReadingCountdown(5)
  watch(content, text => text && start())
  return reactive({ type, title, content, status, load, secondsLeft, isOver })
}

/** Both agreements have to be read, the one that was asked for first. */
export function useRightsAgreements() {
  const service = useTimedDocument(RIGHTS_DOCUMENT.SERVICE)
  const privacy = useTimedDocument(RIGHTS_DOCUMENT.PRIVACY)
  const shown = ref(service)
  const query = usePageQuery()
  let isLast = false

  function show(document: typeof service, title: string = document.title) {
    shown.value = document
    uni.setNavigationBarTitle({ title })
    document.load()
  }
  onLoad(() => show(query.value?.type === privacy.type ? privacy : service, query.value?.title))

  const { trigger: agree } = useSubmitGuard(({ lock }) => {
    if (!shown.value.isOver)
      return
    if (!isLast) {
      isLast = true
      uni.pageScrollTo({ scrollTop: 0, duration: 0 })
      return show(shown.value.type === service.type ? privacy : service)
    }
    // A second tap would go back one page too far.
    lock()
    storage.set('agreementRead', { isRead: true, checked: true, userAgreementRead: true, privacyAgreementRead: true })
    leavePage()
  })

  return { shown, agree, buttonText: computed(() => shown.value.isOver ? '同意' : `（${shown.value.secondsLeft}秒）请阅读并同意`) }
}
