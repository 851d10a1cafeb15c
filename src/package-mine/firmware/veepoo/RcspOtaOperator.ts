/*
 * Translates between the course of an upgrade and the commands of the watch, in both directions.
 * The course calls the operations here, which become commands whose first answer goes back through
 * a callback; requests and connection changes from the watch are passed on to the course. Commands
 * go out only while the device fixed by startOTA is the one connected. Blocks that the watch asks
 * for are remembered until the course delivers them. After release the operator hears nothing
 * more.
 */
import type { RcspAnswerCallbacks, RcspCallbacks, RcspCommand, RcspDevice, RcspOperation } from '#phone/rcsp'
import type { OtaCallbacks, OtaConfig, OtaCourse, OtaOperations, OtaResult, RcspOtaLibrary, UpgradeInfo } from '#phone/rcspOta'
import { createCommandHandler } from './commandHandler'

const COMMAND_TIMEOUT_MS = 20_000
const DISCONNECT_DELAY_MS = 200
/**
 * A lower bound for the receive size, applied in changeReceiveMtu.
 */
const PROTOCOL_MTU = 530
const MANDATORY = 1
const DISCONNECTED = 0
const [SUCCESS, INVALID_PARAMETER] = [0, 7]
const COMPLETE = 0

const resultOf = ({ param }: RcspCommand): number | undefined => param?.result
/**
 * Ids are compared without regard to case. A missing device equals nothing, not even another
 * missing one.
 */
const isSameDevice = (one?: RcspDevice, other?: RcspDevice) => !!one && one.deviceId.toUpperCase() === other?.deviceId.toUpperCase()

/**
 * Joins the library that decides the course of an upgrade to the one that speaks to the watch. The watch answers twice,
 * late or not at all while it restarts: the course hears each answer once.
 */
export class RcspOtaOperator implements OtaOperations {
  /** The watch itself has said that it holds the whole firmware. */
  isComplete = false
  otaDevice?: RcspDevice
  /** The watch's own Bluetooth address. */
  otaAddress?: string

  private readonly course: OtaCourse
  /**
   * Requests of the watch that still wait for their data, oldest first.
   */
  private readonly blockRequests: RcspCommand[] = []
  /**
   * Stays true for the life of the operator, so the watch is told once.
   */
  private hasStoppedAdv = false
  /**
   * True only while a query is really under way; both its answer and its failure clear it.
   */
  private isQuerying = false
  private disconnectTimer?: ReturnType<typeof setTimeout>

  constructor(private readonly rcsp: RcspOperation, library: RcspOtaLibrary) {
    // The field initialisers have already run, so the course gets an operator with working
    // operations, and the callbacks declared further down exist.
    this.course = library.createCourse(this)
    rcsp.addOnRcspCallback(this.callbacks)
    const device = rcsp.getUsingDevice()
    // A device that is ready by now was initialised before the callback was added, so the course
    // has to be told here.
    if (device && rcsp.getDeviceInfo(device))
      this.course.onDeviceInit(this.upgradeInfoOf(device), true)
  }

  startOTA(config: OtaConfig, callbacks: OtaCallbacks) {
    // Fixed before the course starts, because every operation compares the connected device with
    // this one.
    this.otaDevice = this.rcsp.getUsingDevice()
    this.otaAddress = this.otaDevice && this.rcsp.getDeviceInfo(this.otaDevice)?.bleAddr
    this.course.startOTA(config, callbacks)
  }

  /** False when the watch can't do without the rest. */
  cancelOTA() {
    return this.course.cancelOTA()
  }

  release() {
    // A pending report of a lost link must not reach a course that has been released.
    clearTimeout(this.disconnectTimer)
    this.course.release()
    this.rcsp.removeOnRcspCallback(this.callbacks)
  }

  /**
   * False before startOTA, and also when a different device is connected now.
   */
  isDeviceConnected = () => this.rcsp.isDeviceConnected() && isSameDevice(this.otaDevice, this.rcsp.getUsingDevice())

  readUpgradeFileFlag = (callback: OtaResult<{ offset: number, len: number }>) =>
    this.send('readUpgradeFileFlag', { name: 'CMD_OTA_GET_DEVICE_UPDATE_FILE_INFO_OFFSET' }, callback, ({ param }) => param && { offset: param.offset, len: param.len })

  inquiryDeviceCanOTA = (data: Uint8Array, callback: OtaResult<number>) =>
    this.send('inquiryDeviceCanOTA', { name: 'CMD_OTA_INQUIRE_DEVICE_IF_CAN_UPDATE', param: { data } }, callback, resultOf)

  enterUpdateMode = (callback: OtaResult<number>) => this.send('enterUpdateMode', { name: 'CMD_OTA_ENTER_UPDATE_MODE' }, callback, resultOf)
  exitUpdateMode = (callback: OtaResult<number>) => this.send('exitUpdateMode', { name: 'CMD_OTA_EXIT_UPDATE_MODE' }, callback, resultOf)

  /** Without an answer, the course waits for the end of the link and decides then. */
  changeCommunicationWay = (way: number, isNewRebootWay: boolean, callback: OtaResult<number>) =>
    this.send('changeCommunicationWay', { name: 'CMD_SWITCH_DEVICE_REQUEST', param: { way, isSupportNewRebootWay: isNewRebootWay ? 1 : 0 } }, { onResult: result => callback.onResult(result), onError: () => {} }, resultOf)

  rebootDevice = (callback?: OtaResult<boolean>) => this.send('rebootDevice', { name: 'CMD_REBOOT_DEVICE', param: { op: 0 } }, callback)
  stopNotifyADV = (callback?: OtaResult<boolean>) => this.send('stopNotifyADV', { name: 'CMD_ADV_NOTIFY_SETTINGS', param: { op: 0 } }, callback)

  /** A watch that restarts fails every further query, although it has everything. */
  queryUpdateResult = (callback: OtaResult<number>) => {
    if (this.isComplete)
      return console.log('queryUpdateResult: 已收到升级完成结果(0)，忽略设备重启前的重复查询')
    if (this.isQuerying)
      return console.log('queryUpdateResult: 已有一条查询在飞，忽略重复请求(避免重启断链产生 -35)')
    // Set only when the query can be sent. Without a link send does nothing, no answer would clear
    // the flag, and all later queries would be ignored.
    this.isQuerying = this.isDeviceConnected()
    this.send('queryUpdateResult', { name: 'CMD_OTA_GET_DEVICE_REFRESH_FIRMWARE_STATUS' }, {
      onResult: (result) => {
        this.isQuerying = false
        // Any other result leaves the way open for a further query.
        this.isComplete = result === COMPLETE
        callback.onResult(result)
      },
      onError: (...failure) => {
        this.isQuerying = false
        callback.onError(...failure)
      },
    }, resultOf)
  }

  receiveFileBlock = (offset: number, len: number, block: Uint8Array, callback: OtaResult<boolean>) => {
    // A block is matched to its request by offset and length, and of two equal requests the older
    // is answered. A block that nobody has asked for is dropped.
    const index = this.blockRequests.findIndex(({ param }) => param!.offset === offset && param!.len === len)
    if (index < 0)
      return
    // Taken out before sending, so that a request gets one answer at most.
    const [request] = this.blockRequests.splice(index, 1)
    // An empty block is an error only when both numbers are above zero: 200 bytes at offset 100
    // give status 7, while a request for 0 bytes at 0 is properly answered with nothing.
    const status = !block.length && offset > 0 && len > 0 ? INVALID_PARAMETER : SUCCESS
    // Spreading the request keeps its sequence number, by which the watch can match the answer;
    // the data replaces the original parameters.
    this.send('receiveFileBlock', { ...request, isResponse: true, status, param: { block } }, callback)
  }

  changeReceiveMtu = () => {
    // The value is only ever raised: 20 becomes 530, while 600 would stay.
    const info = this.otaDevice && this.isDeviceConnected() && this.rcsp.getDeviceInfo(this.otaDevice)
    if (info)
      info.receiveMtu = Math.max(info.receiveMtu, PROTOCOL_MTU)
  }

  private readonly callbacks: RcspCallbacks = {
    onRcspInit: (device, isInit) => {
      // During an upgrade other devices are ignored; before one, any device may introduce itself.
      if (!device || (this.otaDevice && !isSameDevice(this.otaDevice, device)))
        return
      // Read anew, since the device may have been initialised again since the start.
      this.otaAddress = this.rcsp.getDeviceInfo(device)?.bleAddr
      this.course.onDeviceInit(this.upgradeInfoOf(device), isInit)
    },
    onRcspCommand: (device, command) => device && this.obey(device, command),
    onConnectStateChange: (_, state) => {
      if (state !== DISCONNECTED)
        return
      // The course ends shortly after it has told the watch to restart.
      clearTimeout(this.disconnectTimer)
      // Whether the upgrade still runs is asked when the delay is over, not when the link goes. A
      // second loss within the 200 ms starts the delay again, so the course hears of one.
      this.disconnectTimer = setTimeout(() => {
        const isRunning = this.course.isOTA()
        console.log(`onConnectStateChange: disconnect ${isRunning ? 'forwarded to onDeviceDisconnect' : 'skipped, OTA already completed'}`)
        if (isRunning)
          this.course.onDeviceDisconnect()
      }, DISCONNECT_DELAY_MS)
    },
  }

  private obey(device: RcspDevice, command: RcspCommand) {
    const { name, param = {} } = command
    if (name === 'CMD_OTA_SEND_FIRMWARE_UPDATE_BLOCK') {
      // Stored before the course is asked, because the course may deliver the block at once and
      // receiveFileBlock must then find the request.
      this.blockRequests.push(command)
      this.course.gainFileBlock(param.offset, param.len)
    }
    else if (name === 'CMD_OTA_NOTIFY_UPDATE_CONTENT_SIZE') {
      this.course.notifyUpgradeSize(param.totalSize, param.currentSize)
      // Sent straight to the device that asked, without the check in send, so it does not depend
      // on a started upgrade. The parameters are removed because the answer is a bare
      // confirmation.
      this.sendTo(device, { ...command, isResponse: true, status: SUCCESS, param: undefined }, createCommandHandler('Response '))
    }
    else if (name === 'CMD_ADV_DEVICE_NOTIFY' && !this.hasStoppedAdv) {
      this.hasStoppedAdv = true
      this.sendTo(device, { name: 'CMD_ADV_NOTIFY_SETTINGS', param: { op: 0 } }, createCommandHandler('stopNotifyADV'))
    }
  }

  /**
   * Undefined while the connection knows nothing about the device, which the course is then given
   * as it is.
   */
  private upgradeInfoOf(device: RcspDevice): UpgradeInfo | undefined {
    const info = this.rcsp.getDeviceInfo(device)
    return info && {
      isSupportDoubleBackup: info.isSupportDoubleBackup,
      isNeedBootLoader: info.isNeedBootLoader,
      isMandatoryUpgrade: info.mandatoryUpgradeFlag === MANDATORY,
    }
  }

  /** What can't be sent has no answer: the course has its own limits for that. */
  private send<Result = boolean>(name: string, command: RcspCommand, callback?: OtaResult<Result>, takeResult?: (answer: RcspCommand) => Result | undefined) {
    // This check also proves that otaDevice is set, on which the assertion below relies.
    if (this.isDeviceConnected())
      this.sendTo(this.otaDevice!, command, createCommandHandler(name, callback, takeResult))
  }

  private sendTo(device: RcspDevice, command: RcspCommand, handler: RcspAnswerCallbacks) {
    // Every command goes through here and so has the same time limit.
    this.rcsp.sendRCSPCommand(device, command, COMMAND_TIMEOUT_MS, handler)
  }
}
