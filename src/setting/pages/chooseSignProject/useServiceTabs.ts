import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useAppEvent } from '@/hooks/useAppEvent'
import { usePageTimer } from '@/hooks/usePageTimer'
import { toast } from '@/utils/toast'

const tabs = ['全部项目', '签约记录'].map(label => ({ label }))
const SIGNED = 1

export function useServiceTabs() {
  const tabIndex = ref(0)
  const signedList = ref<{ refresh: () => unknown }>()
  const { after } = usePageTimer()

  function show(tabName: string | undefined, isSubmitted: boolean) {
    tabIndex.value = tabName === 'sign' ? SIGNED : 0
    if (isSubmitted)
      after(1000, () => toast('签约申请已提交，等待管理员审核', { duration: 3000 }))
  }

  onLoad(query => show(query?.active, query?.isShowToast === '1'))
  useAppEvent('switchSignTab', ({ tabName, isShowToast }) => show(tabName, isShowToast))
  // Whatever was signed meanwhile.
  loadOnShow(() => signedList.value?.refresh())

  return { tabs, tabIndex, signedList }
}
