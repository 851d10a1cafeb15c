import type { StrandedWatch } from '@/utils/storage'
import { computed, shallowRef, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { invokeWatchManager } from '@/bluetooth/runtime'
import { strandedWatch } from '@/bluetooth/strandedWatches'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useUserStore } from '@/store/modules/user'

interface Asker {
  model: () => string
  /** In log lines. */
  name: () => string
  isConnected: () => boolean
  /** During an upgrade nothing is asked, and the loss of the link is expected. */
  isUpgrading: () => boolean
}

/** Any other version counts as new, also an older one: the back end decides. */
async function findNewVersion(model: string) {
  // What follows a dash is a name for testers.
  const own = (await invokeWatchManager({ method: 'getFirmwareVersion' })).split('-')[0].trim()
  console.log('当前固件版本', model, own)
  if (!own)
    return undefined
  const { data } = await ApiModel.device.GetWatchVersion({ versionCode: own, deviceType: model.trim() })
  const [version, url] = [data?.versionCode, data?.url].map(value => String(value ?? ''))
  return version && url && version !== own ? { version, url } : undefined
}

/** The firmware that the user's watch can be upgraded to. A watch that is half upgraded waits for the rest of its own. */
export function useNewFirmware({ model, name, isConnected, isUpgrading }: Asker) {
  const user = useUserStore()
  const isLoading = shallowRef(false)
  const offered = shallowRef<{ version: string, url: string }>()
  const stranded = shallowRef<StrandedWatch>()
  /** False until the back end has answered for the present link. */
  const isKnown = shallowRef(false)
  /** Counts the links and their losses, since a late answer may belong to an earlier one. */
  let links = 0
  let running: Promise<void> | undefined

  const mayAsk = () => isConnected() && !isUpgrading()

  function forget() {
    offered.value = undefined
    isKnown.value = false
  }

  async function ask() {
    forget()
    const asked = links
    try {
      const found = await findNewVersion(model())
      if (asked === links) {
        offered.value = found
        isKnown.value = true
      }
    }
    catch (error) {
      console.error(`读取 ${name()} 固件版本失败`, error)
    }
    if (asked !== links && mayAsk())
      await ask()
  }

  /** Joins a check that is under way. Never rejects. */
  async function load() {
    if (!mayAsk())
      return
    isLoading.value = true
    await (running ??= ask().finally(() => running = undefined))
    isLoading.value = false
  }

  function refreshStranded() {
    stranded.value = strandedWatch(user.userInfo.bluetooth ?? '')
  }

  onOwnerEnd(watch([isConnected, () => user.userInfo.bluetooth], ([isOn]) => {
    links++
    refreshStranded()
    if (!isOn && !isUpgrading())
      forget()
    load()
  }, { immediate: true }))

  return {
    isLoading,
    isKnown,
    stranded,
    version: computed(() => offered.value?.version ?? ''),
    url: computed(() => stranded.value?.firmwareUrl ?? offered.value?.url ?? ''),
    load,
    refreshStranded,
    forget,
  }
}
