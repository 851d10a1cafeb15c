import type { UserConfigAndLimit } from '@/domain/account/user'
import { emitAppEvent } from '@/events'
import { storage } from '@/utils/storage'

const SWITCHES = ['storeStatus', 'isOpenOneCardSolution', 'jfStatus', 'jfRuleStatus', 'aiButler', 'showBed'] as const
const EXTERNAL_SHOP = '2'

/** Keeps the user's feature switches, each as it came, where the tabs and the shop read them. */
export function storeUserConfig(config: UserConfigAndLimit) {
  for (const name of SWITCHES)
    storage.set(name, config[name])
  storage.set('goodsType', config.type)
  if (config.type === EXTERNAL_SHOP) {
    storage.set('shopUrl', config.url)
    storage.set('shopAppId', config.appId)
  }
  emitAppEvent('userConfigStored')
}

export const isAiButlerOn = () => Number(storage.get('aiButler')) === 1
