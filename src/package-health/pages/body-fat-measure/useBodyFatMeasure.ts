import type { UserProfile } from '@/domain/account/user'
import type { BoundMeter } from '@/domain/devices/meters'
import type { BodyFatMeasurement } from '@/domain/scale/bodyFatMeasurement'
import type { HandleAction } from '@/package-health/body-fat-scale/measuring/BodyFatScaleSession'
import { onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { disconnectWatch } from '@/bluetooth/runtime'
import { isMale } from '@/domain/account/user'
import { MeterKind } from '@/domain/devices/meters'
import { RecordType } from '@/domain/vitals/metricCodes'
import { fetchMeasurements } from '@/features/devices/measurements'
import { announceNewRecord } from '@/features/records/announceNewRecord'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { usePageTimer } from '@/hooks/usePageTimer'
import { useWayOut } from '@/hooks/useWayOut'
import { ACTION_TYPE, scaleBrandByModelType, scaleSessionByModelType } from '@/package-health/body-fat-scale/measuring/BodyFatScaleSession'
import { scaleBleCore } from '@/package-health/body-fat-scale/measuring/ScaleBleCore'
import { reserveBluetooth } from '@/services/watchConnection'
import { appCache } from '@/utils/cache'
import { toDateObject } from '@/utils/DateUtils'
import { leavePage } from '@/utils/leavePage'
import { openPage, replacePage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { ensureBleEnvironment, findBoundScale, tellObstacle } from './preparation'

/**
 * `incomplete`: it failed, and without the user's height and birthday it will again. `offline` and `unsaved`: not the scale
 * has failed, but the maker's cloud or the back end. `unknown`: his scale could not be asked for. `unusable`: he has none
 * that the app can measure with.
 */
export type MeasureView = 'ready' | 'measuring' | 'failed' | 'incomplete' | 'offline' | 'unsaved' | 'saving' | 'unknown' | 'unusable'

/** Gives the id of its report. */
const sendMeasurement = (measurement: BodyFatMeasurement) => ApiModel.device.SaveBodyFatRecord(measurement).then(({ data }) => data)

/** The id of its report, if the back end has it already: a save fails too when only its answer is lost. */
async function findSaved({ userId, timestamp }: BodyFatMeasurement) {
  const { data } = await fetchMeasurements(MeterKind.Scale, { userId, pageNum: 1, pageSize: 20 })
  return data?.records.find(({ time }) => time && toDateObject(time).getTime() === timestamp * 1000)?.id
}

const readProfile = () => appCache.get('user-info') || {} as UserProfile

/** Measures with the user's scale whenever the page is shown without a measurement, and leads on to the report. */
export function useBodyFatMeasure() {
  const view = ref<MeasureView>('ready')
  /** In kg, as the scale has told it last; 0 when it has told none. */
  const weight = ref(0)
  const { after } = usePageTimer()
  const goOn = useWayOut()
  const returnBluetooth = reserveBluetooth('bodyFatMeasure.unload')
  let scale: Partial<BoundMeter> = {}
  /** Raised whenever the page is shown or left: a start under an older number stops. */
  let visit = 0

  const session = () => scaleSessionByModelType[scale.modelType ?? '']

  /** Until he measures again. He need not step on the scale for it twice, whatever happens to the app or to Bluetooth. */
  let measured: BodyFatMeasurement | undefined

  async function save(send: () => Promise<number>) {
    try {
      const pbfId = await send()
      announceNewRecord(RecordType.Weight)
      toast('测量成功')
      goOn(() => replacePage('/health/pages/bodyFatReport/bodyFatReport', { pbfId, isMeasure: true }), 1500)
    }
    catch {
      view.value = 'unsaved'
    }
  }

  function handleAction(...[type, payload]: Parameters<HandleAction>) {
    if (measured)
      return
    switch (type) {
      case ACTION_TYPE.START_GET_DATA:
        view.value = 'measuring'
        break
      case ACTION_TYPE.GET_UNSTEADY_WEIGHT:
        view.value = 'measuring'
        weight.value = payload.weight
        break
      case ACTION_TYPE.GET_DATA_SUCCESS:
        measured = payload
        save(() => sendMeasurement(payload))
        break
      case ACTION_TYPE.CLOSE_BLUETOOTH:
        view.value = 'ready'
        break
      case ACTION_TYPE.OPEN_BLUETOOTH:
        start()
        break
      default: {
        const { height, birthday } = readProfile()
        view.value = !height || !birthday ? 'incomplete' : type === ACTION_TYPE.NO_BODY_FAT_RATE ? 'offline' : 'failed'
      }
    }
  }

  function measure() {
    measured = undefined
    const { deviceType, modelType = '', mac } = scale
    const chosen = session()
    if (deviceType !== MeterKind.Scale || !chosen) {
      view.value = 'unusable'
      return toast(modelType && !chosen ? `${scaleBrandByModelType[modelType] ?? '当前体脂秤'}暂不支持测量，请更换其他设备` : '未绑定体脂秤设备')
    }
    const { id, height, sex, birthday } = readProfile()
    chosen.setUserInfo({ mac, userId: id, height: height ?? 0, gender: isMale(sex) ? 1 : 0, birthday })
    chosen.startScanDevice()
  }

  async function start() {
    const own = ++visit
    const isCurrent = () => own === visit
    view.value = 'ready'
    await scaleBleCore.stopBle()
    if (!isCurrent())
      return
    uni.showLoading({ title: '正在加载' })
    await disconnectWatch().catch(error => console.error('体脂测量前断开手表失败', error))
    uni.hideLoading()
    const found = isCurrent() && await findBoundScale()
    if (!isCurrent())
      return
    if (!found)
      return void (view.value = 'unknown')
    const environment = await ensureBleEnvironment()
    if (!isCurrent())
      return
    if (!environment.status) {
      tellObstacle(environment)
      // Back from the settings, he has begun a new visit, which looks again.
      return goOn(() => isCurrent() && leavePage())
    }
    scale = found
    // In this order: a switch of Bluetooth would otherwise reach the page that has measured before.
    session()?.setHandleAction(handleAction)
    session()?.initBluetoothManager()
    after(1000, () => isCurrent() && measure())
  }

  onShow(() => void (measured || start()))
  onOwnerEnd(() => {
    visit++
    Promise.resolve(session()?.disconnectDevice()).then(returnBluetooth)
  })

  function saveAgain() {
    if (view.value !== 'unsaved' || !measured)
      return
    const measurement = measured
    view.value = 'saving'
    save(async () => await findSaved(measurement) ?? sendMeasurement(measurement))
  }

  return {
    view,
    weight,
    measure,
    start,
    saveAgain,
    bindScale: () => openPage('/package-health/pages/bluetooth-scan/index', { type: 'IOT' }),
    completeProfile: () => openPage('/package-health-self/pages/improve-user-info/index'),
  }
}
