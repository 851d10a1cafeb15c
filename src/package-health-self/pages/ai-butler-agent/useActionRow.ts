/*
 * Builds the row from two requests whose results land in three flags, and a computed list keeps
 * the entries whose flag is set. The flags start as false, so an entry appears only once its
 * request has succeeded. The loaders don't depend on each other, and the caller decides when each
 * runs again.
 */
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { AppMenuType } from '@/domain/home/home'
import { envConfig } from '@/utils/envConfig'
import { listIn } from './messages'

/** The entries above the text field. One whose request fails is left out. */
export function useActionRow() {
  const isLumoraEdition = envConfig.appName === 'Lumora'
  const hasTongueMenu = ref(false)
  const hasCancerMenu = ref(false)
  const showButlerEntry = ref(false)

  async function loadActionMenu() {
    // A failure becomes undefined, which listIn turns into empty lists, so both menu flags drop to
    // false and the call doesn't reject.
    const menu = await ApiModel.health.getUserAppMenuSetting({ isApp: false }).then(({ data }) => data, () => undefined)
    // Converted because includes compares strictly and would miss a type sent as text.
    const types = [...listIn(menu?.userMenu), ...listIn(menu?.otherMenu)].map(entry => Number(entry.type))
    hasTongueMenu.value = types.includes(AppMenuType.tongueDiagnosis)
    hasCancerMenu.value = types.includes(AppMenuType.cancerScreening)
  }

  async function refreshButlerEntry() {
    showButlerEntry.value = await ApiModel.main.getStewardInfoList({ type: 0 }).then(({ data }) => listIn(data).length > 0, () => false)
  }

  const actions = computed(() => [
    { name: 'AI舌诊', icon: 'i-tabler-mood-tongue', route: '/setting/pages/tongueDiagnosis/tongueDiagnosis', isShown: hasTongueMenu.value && !isLumoraEdition },
    { name: 'AI防癌筛查', icon: 'i-tabler-shield-search', route: '/setting/pages/AICancer/AICancer', isShown: hasCancerMenu.value && !isLumoraEdition },
    { name: '联系管家', icon: 'i-tabler-headset', route: '/setting/pages/majordom/majordom', isShown: showButlerEntry.value },
  ].filter(action => action.isShown))

  return { actions, loadActionMenu, refreshButlerEntry }
}
