import type { Ref } from 'vue'
import type { FeatureRow } from './featureRow'
import type { Subject } from './subjects'
import type { Lite4GSettings } from '@/domain/watch/lite4G'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageShown } from '@/hooks/usePageShown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { stateText } from './featureRow'
import { WARNING_SMS } from './useWarningSms'

/** A row of a 4G watch's list. All that it shows comes from the one record that the back end keeps. */
export interface Lite4GFeature extends Subject {
  /** Its whole address. */
  page?: string
  query?: (settings: Lite4GSettings) => object
  /** Without it the row shows no state. */
  isOn?: (settings: Lite4GSettings) => boolean
  /** In place of "已开启" and "已关闭". */
  stateText?: (settings: Lite4GSettings) => string
  /** Set in the list itself: one of the options or, without options, on (1) and off (0). */
  options?: { value: number, label: string }[]
  chosen?: (settings: Lite4GSettings) => number
  change?: { write: (value: number) => Promise<unknown>, settings: (value: number) => Partial<Lite4GSettings>, savedText?: string }
}

/** The table of one model's list. */
export interface Lite4GFeatures {
  cards: Lite4GFeature[][]
  /** A row opens its page by its icon and label alone. */
  onlyLabels?: boolean
}

/** `smsRow` takes the place of `WARNING_SMS` in the table. */
export function useLite4GFeatures({ cards: table }: Lite4GFeatures, smsRow?: Ref<FeatureRow>) {
  const { data: settings, load } = useLoaded<Lite4GSettings>(async () => ({ data: (await ApiModel.device.WearManagerList()).data ?? {} }))
  loadOnShow(load)

  const isShown = usePageShown()
  async function open({ page, query }: Lite4GFeature) {
    // The page shows what it is opened with, and would take a record that never came for "off".
    if (!settings.value)
      await load()
    if (page && settings.value && isShown.value)
      openPage(page, query?.(settings.value))
  }

  const { trigger: choose } = useSubmitGuard(async ({ lock, unlock }, { change }: Lite4GFeature, value: number) => {
    const former = settings.value
    if (!change || !former)
      return load()
    lock()
    settings.value = { ...former, ...change.settings(value) }
    try {
      await change.write(value)
      if (change.savedText)
        toast(change.savedText, { icon: 'success' })
      // Drops an older answer that is still on its way.
      load()
    }
    catch {
      settings.value = former
    }
    unlock()
  })

  function rowOf(feature: Lite4GFeature): FeatureRow {
    if (feature === WARNING_SMS && smsRow)
      return smsRow.value
    const { label, icon, tint, options, chosen, change } = feature
    const record = settings.value
    const isOn = record && feature.isOn?.(record)
    return {
      label,
      icon,
      tint,
      isOn,
      status: change || !feature.isOn ? undefined : record && feature.stateText ? feature.stateText(record) : stateText(isOn),
      hasSwitch: !!change && !options,
      options,
      chosen: record && chosen?.(record),
      tap: change ? options ? undefined : () => choose(feature, isOn ? 0 : 1) : () => open(feature),
      choose: value => choose(feature, value),
    }
  }

  return { cards: computed(() => table.map(card => card.map(rowOf))) }
}
