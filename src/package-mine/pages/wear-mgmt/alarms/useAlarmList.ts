/*
 * Lists a watch's alarms, switches and deletes them, and hands them to the editor page. The list
 * is read again whenever the page shows. Switching and deleting first work out the list as it will
 * be and pass it to `change` with a write of their own, while adding and editing open the other
 * page with the list and an index.
 */
import type { Ref } from 'vue'
import type { AlarmWatch } from './alarmWatch'
import type { Alarm } from '@/domain/watch/alarms'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, ref } from 'vue'
import { withAlarm } from '@/domain/watch/alarms'
import { loadOnShow } from '@/hooks/loadOnShow'
import { openPageWith } from '@/utils/route'
import { toast } from '@/utils/toast'
import { useSetting } from '../useSetting'

/** `editor` is the address of the page that adds and changes alarms. */
export function useAlarmList(watch: AlarmWatch, editor: string, dialog: Ref<Modal | undefined>) {
  const isEditing = ref(false)
  const { setting: held, status, isBusy, load, change } = useSetting({
    name: '闹钟',
    read: async () => ({ alarms: await watch.read() }),
  })

  loadOnShow(() => {
    // The editor may have changed them.
    if (!isBusy.value)
      held.value = undefined
    load()
  })

  const openEditor = (index: number) => openPageWith(editor, 'alarmDataLoaded', { alarmData: held.value?.alarms, index })

  function add() {
    if (held.value!.alarms.length >= watch.ids.length)
      toast(`最多只能添加${watch.ids.length}个闹钟`)
    else
      openEditor(-1)
  }

  function edit(alarm: Alarm) {
    if (!isEditing.value)
      return
    // Pass an alarm out of `alarms` itself: a copy would not be found, and the editor takes the
    // resulting -1 for a new alarm.
    openEditor(held.value!.alarms.indexOf(alarm))
    isEditing.value = false
  }

  function toggle(alarm: Alarm) {
    const changed = { ...alarm, isOn: !alarm.isOn }
    const alarms = withAlarm(held.value!.alarms, changed)
    // The write is given here because it needs the one alarm as well as the list: the X5 stores
    // the one, the T1 takes them all.
    return change({ alarms }, changed.isOn ? '闹钟已开启' : '闹钟已关闭', { write: () => watch.write(changed, alarms), notSaved: '闹钟设置失败，请检查蓝牙连接' })
  }

  async function remove(alarm: Alarm) {
    // Without a dialog there is no consent, so nothing is deleted.
    if (!await dialog.value?.showModal({ content: '请确认是否删除?' }))
      return
    const alarms = held.value?.alarms.filter(({ id }) => id !== alarm.id) ?? []
    await change({ alarms }, '删除成功', { write: () => watch.remove(alarm, alarms), notSaved: '删除失败，请检查蓝牙连接' })
  }

  return { alarms: computed(() => held.value?.alarms), status, isBusy, isEditing, load, add, edit, toggle, remove }
}
