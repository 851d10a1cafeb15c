import type { MattressLevel, MattressPayload, MattressReport, MattressSettingKey, MattressZone } from '@/domain/devices/mattress'
import { onReady } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { requestLoading } from '@/api/requestLoading'
import { closeTimeIn, MATTRESS_TEMPERATURES, MattressMode } from '@/domain/devices/mattress'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { usePageTimer } from '@/hooks/usePageTimer'
import { MODES } from './controls'

const POLL_INTERVAL_MS = 30_000
const ADJUST_LOCK_MS = 1000
/** The mattress takes this long to report the values of a new mode. */
const MODE_CHANGE_MS = 3000

const timerTextFor = (hours?: number) => hours === undefined ? '-' : `床垫将于${closeTimeIn(hours)}关闭`

/** What a mattress reports, and its settings. A change shows at once, and the next reading puts right what did not arrive. */
export function useMattress(sn: () => string) {
  const { after } = usePageTimer()
  const values = ref<Partial<MattressReport>>({})
  const mode = ref(MattressMode.Standard)
  const modeName = ref(MODES[0].name)
  const timerText = ref(timerTextFor())
  const isOff = ref(false)
  /** The zone that was just changed. While there is one, no temperature takes a tap. */
  const adjustedZone = ref<MattressZone>()
  /** No reading has come so far, and the last try has failed. */
  const hasFailed = ref(false)
  let wasAnswered = false
  let isClosed = false
  let indicatorId: string | undefined

  function takeMode(next: MattressMode) {
    mode.value = next
    modeName.value = MODES.find(entry => entry.mode === next)?.name ?? modeName.value
  }

  function take({ realValue, setValue }: MattressPayload) {
    if (!realValue || !Object.keys(realValue).length)
      return void (isOff.value = true)
    values.value = realValue
    takeMode(Number(realValue.mode))
    // Last, since it throws for hours that no timer can have.
    timerText.value = timerTextFor(setValue?.re_time_start && realValue.re_time ? Number(realValue.re_time) : undefined)
  }

  async function read() {
    try {
      const { data } = await ApiModel.setting.getDeviceInfoPayLoad({ sn: sn() })
      wasAnswered = true
      take(data ?? {})
    }
    catch (failure) {
      console.warn('床垫状态读取失败', failure)
    }
    hasFailed.value = !wasAnswered
  }

  function poll() {
    after(POLL_INTERVAL_MS, poll)
    void read()
  }

  /** False when it failed, which the request client has told the user. */
  const send = (key: MattressSettingKey, value: number) => ApiModel.setting.setDeviceInfoPayLoad({ sn: sn(), [key]: value }).then(() => true, () => false)

  function adjust(zone: MattressZone, step: 1 | -1) {
    const degrees = Number(values.value[zone] ?? Number.NaN) + step
    const isAllowed = step < 0 ? degrees >= MATTRESS_TEMPERATURES.lowest : degrees <= MATTRESS_TEMPERATURES.highest
    if (adjustedZone.value || !isAllowed)
      return
    values.value[zone] = degrees
    adjustedZone.value = zone
    after(ADJUST_LOCK_MS, () => adjustedZone.value = undefined)
    void send(zone, degrees)
  }

  async function chooseMode(next: MattressMode) {
    if (isOff.value)
      return
    takeMode(next)
    if (!await send('mode', next) || isOff.value || isClosed)
      return
    endIndicator()
    indicatorId = requestLoading.begin({ title: '数据加载中...', mask: true, delay: 0, timeout: MODE_CHANGE_MS })
    after(MODE_CHANGE_MS, read)
  }

  function endIndicator() {
    if (indicatorId)
      requestLoading.end(indicatorId)
  }

  function switchOn() {
    isOff.value = false
    return chooseMode(MattressMode.Smart)
  }

  function switchOff() {
    isOff.value = true
    return send('close', 1)
  }

  function setTimer(hours: number) {
    timerText.value = timerTextFor(hours)
    return send('reTime', hours)
  }

  async function setLevel(key: MattressLevel, level: number) {
    if (await send(key, level))
      values.value[key] = level
  }

  onReady(poll)
  onOwnerEnd(() => {
    isClosed = true
    endIndicator()
  })

  /** The timer and the levels are the standard mode's. */
  const isTunable = computed(() => !isOff.value && mode.value === MattressMode.Standard)

  return { values, mode, modeName, timerText, isOff, isTunable, adjustedZone, hasFailed, read, adjust, chooseMode, switchOn, switchOff, setTimer, setLevel }
}
