import type { Ref } from 'vue'
import type { LoadStatus } from '@/hooks/useLoaded'
import { ref, watch } from 'vue'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { usePageTimer } from '@/hooks/usePageTimer'
import { useWayOut } from '@/hooks/useWayOut'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { leavePage } from '@/utils/leavePage'
import { toast } from '@/utils/toast'
import { tellFailure, whileCovered } from './feedback'

const WATCH_TEXTS = { saved: '设置成功', notSaved: '设置失败，请检查蓝牙连接', notRead: '获取失败，请检查蓝牙连接' }

/** For what the back end keeps. That a read was refused, the request client has said already. */
export const BACK_END_TEXTS = { notSaved: '设置失败', notRead: '' }

interface SettingOptions<Value> {
  /** For the log: "T1久坐提醒". */
  name: string
  /** Giving nothing counts as a failure. */
  read?: () => Promise<Value | null | undefined>
  /** Left out when every change is written in its own way. */
  write?: (value: Value) => Promise<unknown>
  /** Why `save` can't take this value. */
  objection?: (value: Value) => string | false | undefined
  texts?: Partial<typeof WATCH_TEXTS>
  /** In milliseconds: so long after it was written, the page goes back. Otherwise it stays. */
  leavesAfter?: number
}

interface Setting<Value extends object, Shown> {
  /** What the page shows and edits. Nothing until a read has succeeded, so that no save wipes what the user never saw. */
  setting: Ref<Shown>
  /** For the `LoadState` in its place. */
  status: Ref<LoadStatus>
  /** A read or a write is running, or the page is about to go back. */
  isBusy: Ref<boolean>
  load: () => Promise<void>
  /** For a button: writes what the page shows, and leaves that as it is when the write fails. True when it was written. */
  save: () => Promise<boolean>
  /** For a control that writes at once: shows the change, and takes it back when the write fails. */
  change: (patch: Partial<Value>, savedText?: string, own?: Partial<Pick<SettingOptions<Value>, 'write'> & { notSaved: string }>) => Promise<boolean>
}

/** One setting, in the watch or on the back end: read, locked, written, told to the user and rolled back. */
export function useSetting<Value extends object>(options: SettingOptions<Value> & { initial: Value }): Setting<Value, Value>
export function useSetting<Value extends object>(options: SettingOptions<Value>): Setting<Value, Value | undefined>
export function useSetting<Value extends object>({ name, initial, read, write, objection, texts, leavesAfter }: SettingOptions<Value> & { initial?: Value }): Setting<Value, Value | undefined> {
  const { saved, notSaved, notRead } = { ...WATCH_TEXTS, ...texts }
  const setting = ref(initial) as Ref<Value | undefined>
  const status = ref<LoadStatus>(initial ? 'loaded' : 'loading')
  const isBusy = ref(false)
  const { after } = usePageTimer()
  const goOn = useWayOut()

  async function load() {
    if (isBusy.value || !read)
      return
    isBusy.value = true
    if (!setting.value)
      status.value = 'loading'
    try {
      setting.value = await read() ?? await Promise.reject(new Error('没有读到数据'))
      status.value = 'loaded'
    }
    catch (failure) {
      status.value = 'failed'
      // Not to a user who has left the page meanwhile.
      after(0, () => tellFailure(`读取${name}失败`, failure, notRead))
    }
    isBusy.value = false
  }

  async function put(writing: Promise<unknown>, savedText: string, notSavedText = notSaved) {
    isBusy.value = true
    try {
      await writing
    }
    catch (failure) {
      tellFailure(`设置${name}失败`, failure, notSavedText)
      isBusy.value = false
      return false
    }
    toast(savedText)
    if (leavesAfter === undefined)
      isBusy.value = false
    goOn(leavesAfter === undefined ? () => {} : leavePage, leavesAfter)
    return true
  }

  async function save() {
    const value = setting.value
    if (isBusy.value || !value)
      return false
    const reason = objection?.(value)
    if (reason)
      toast(reason)
    return !reason && put(whileCovered('正在保存', async () => write?.(value)), saved)
  }

  async function change(patch: Partial<Value>, savedText = saved, own: { write?: typeof write, notSaved?: string } = {}) {
    const former = setting.value
    if (isBusy.value || !former)
      return false
    const value = setting.value = { ...former, ...patch }
    const writing = async () => (own.write ?? write)?.(value)
    const isWritten = await put(writing(), savedText, own.notSaved)
    if (!isWritten)
      setting.value = former
    return isWritten
  }

  // A page that opened before the watch was there fills itself as soon as it is. What the user is editing stays.
  onOwnerEnd(watch(() => useWatchStatusStore().isConnected, isConnected => isConnected && status.value === 'failed' && !setting.value && load()))

  return { setting, status, isBusy, load, save, change }
}
