/*
 * Drives a T1-family watch over BLE: a request is encoded to hex text, run through the shared
 * core, paired with its answer by the leading code and, where asked, decoded into typed data. The
 * functions above the class tell the core how to describe a command, recognise its answer and
 * initialise the watch. The class hands them to the core and republishes several of the core's
 * functions as its own fields, so `core` has to be initialised before them. One instance is shared
 * by all callers until the core's destroy hook lets go of it.
 */
import type { BleConnectionProfile, BleDataEvent } from '../ble/types'
import type { BleCommand } from '../commands'
import type { WatchManager } from '../driver/contract'
import type { InitRun } from '../driver/options'
import type { OtaStartOptions, OtaStopOptions } from '../driver/ota'
import type { T1Data } from './decoders'
import type { T1Params } from './encoders'
import type { T1AlarmClock, T1SedentaryReminder, T1StepTarget, T1WatchBasicSettings } from './types'
import type { WeatherInfo } from '@/domain/watch/weather'
import { CommonBle } from '../ble/CommonBle'
import { BleCommandTransport } from '../commands'
import { commandLinkProfile, connectsWith, onScanStateChange, settleOnAndroid } from '../driver/bleDriver'
import { DriverCore } from '../driver/DriverCore'
import { otaEngine } from '../driver/ota'
import { driverTexts } from '../driver/texts'
import { bluetoothLogger } from '../logger'
import { instructionCode, T1Command, t1CommandDescriptions } from './commands'
import { buildT1Packet } from './encoders'
import { parseT1Packet } from './parse'
import { t1ReportController } from './report'

const t1ConnectProfile: BleConnectionProfile = {
  ...commandLinkProfile,
  serviceId: '0000FFF0-0000-1000-8000-00805F9B34FB',
  writeCharacteristicId: '0000FFF6-0000-1000-8000-00805F9B34FB',
  notifyCharacteristicId: '0000FFF7-0000-1000-8000-00805F9B34FB',
}

const MODELS_WITH_NATIVE_OTA = ['Q3', 'Q5']

/**
 * `shouldParse` needs `shouldWaitResponse` beside it: `dataOf` throws when the answer is null.
 */
interface ProtocolCommand<Code extends number> {
  command: Code
  params?: T1Params<Code>
  shouldWaitResponse?: boolean
  /** The result is then the answer's decoded data. */
  shouldParse?: boolean
}

/**
 * Takes the first matching answer as the whole result, so it suits commands that are answered in a
 * single notification.
 */
const firstAnswer = () => true

/**
 * Turns the parser's null or undefined into an exception, so a caller gets data or a rejection.
 * The cast is not checked at run time: the shape of the data follows the answer's first byte, not
 * `Code`.
 */
function dataOf<Code extends number>(answer: BleDataEvent | null) {
  const parsed = parseT1Packet(answer?.value)
  if (!parsed)
    throw new Error('T1协议数据包解析失败')
  return parsed.data as T1Data<Code>
}

function describeCommand({ instruction }: BleCommand) {
  const command = instructionCode(instruction)
  // An instruction without a readable code gives undefined here; the lookup then misses and the
  // fallback name is logged.
  const commandDesc = t1CommandDescriptions[command!] ?? '未知指令'
  return { name: commandDesc, command, commandDesc, request: { instruction } }
}

/** Answers carry no request id: one belongs to the running command when it begins with the same code. */
function completeCommand(command: BleCommand): BleCommand {
  const code = instructionCode(command.instruction)
  // A command without `isComplete` does not wait. The check for undefined is needed because an
  // unreadable instruction and an unreadable answer would otherwise count as equal. A request
  // beginning with `13` accepts `13 50` but not `23 FF`.
  return { ...command, waitResponse: !!command.isComplete, matchResponse: ({ hexValue }) => code !== undefined && instructionCode(hexValue) === code }
}

/**
 * These two instructions are built once and reused, which works because their frames hold nothing
 * but the code and its checksum.
 */
const askBattery = { name: '查询设备电量', instruction: buildT1Packet(T1Command.GET_BATTERY), isComplete: firstAnswer }
const clearHistoryData = { name: '清除设备历史数据', instruction: buildT1Packet(T1Command.CLEAR_HISTORY_DATA) }

async function initialise(run: InitRun<BleCommand>) {
  await settleOnAndroid(run)
  const answer = await run.execute<BleDataEvent>(askBattery)
  // A missing or undecodable battery answer throws here, so the time is not sent to a watch that
  // failed its first question.
  run.setPowerLevel(dataOf<typeof T1Command.GET_BATTERY>(answer).batteryLevel)
  // Built at this moment and not as a constant, because the encoder reads the phone's clock while
  // building.
  await run.execute({ name: '同步设备时间', instruction: buildT1Packet(T1Command.SET_TIME) })
}

/** The driver of the T1, J2203, Q2, Q3 and Q5. Until `destroy`, constructing it again gives the same one. */
export class T1WatchManager extends CommonBle implements WatchManager {
  private static instance?: T1WatchManager

  /**
   * Read afresh at each OTA call, so it must be set before `startOta` and kept until `stopOta`, or
   * the two calls could reach different engines.
   */
  deviceType = ''

  /**
   * The hooks that need `this.core` are closures: the field is still unset while this object is
   * being put together.
   */
  private readonly core: DriverCore<BleCommand> = new DriverCore<BleCommand>({
    owner: 'T1',
    texts: driverTexts('T1'),
    link: this,
    listeners: { bleScanState: onScanStateChange },
    transport: new BleCommandTransport(this),
    describeCommand,
    completeCommand,
    initialise,
    // The watch does not answer a clearing, so it is first asked something that shows it is listening.
    clearHistory: execute => execute(askBattery).then(() => execute(clearHistoryData)),
    weather: { send: weather => this.sendWeather(weather), failureText: '获取位置失败（同步天气）' },
    report: { run: params => t1ReportController.run(params, this.core), abort: t1ReportController.abort },
    // Without this, the next construction would return the destroyed driver.
    onDestroy: () => T1WatchManager.instance = undefined,
  })

  /**
   * Field initialisers run from top to bottom, so this field and the ones that copy functions from
   * `core` must stay below it.
   */
  connectDevice = connectsWith(t1ConnectProfile, this, this.core, '连接中止：设备 MAC 为空')
  clearIfOwed = this.core.clearIfOwed
  reportData = this.core.reportData
  abortReport = this.core.abortReport
  beforeDisconnect = this.core.beforeDisconnect
  destroy = this.core.destroy

  startOta = (options: OtaStartOptions) => this.otaEngine.start(options)
  stopOta = (options?: OtaStopOptions) => this.otaEngine.stop(options)

  constructor() {
    // An object returned from a constructor becomes the result of `new`. Because this comes before
    // `super()`, a repeated construction runs neither the base constructor nor the field
    // initialisers, and the running core keeps its state.
    if (T1WatchManager.instance)
      return T1WatchManager.instance
    super()
    T1WatchManager.instance = this
  }

  /**
   * Chosen at each use: 'Q5' gives 'yhOta', while 'Q2' or an empty type gives 't1'. The comparison
   * is case-sensitive.
   */
  private get otaEngine() {
    return otaEngine(MODELS_WITH_NATIVE_OTA.includes(this.deviceType) ? 'yhOta' : 't1')
  }

  /**
   * Sends the clearing alone, without the battery question that the core's `clearHistory` hook
   * asks first.
   */
  clearDeviceHistoryData() {
    return this.core.executeCommand(clearHistoryData)
  }

  async unbindDevice() {
    // Clearing the history is all that is sent for an unbinding. When it fails, the rejection
    // reaches the caller and no success is logged.
    await this.clearDeviceHistoryData()
    bluetoothLogger.success('解绑设备成功')
  }

  /**
   * Encoding comes first, so an unknown code or a refused value rejects before anything is sent.
   * Without `shouldParse` the caller gets the raw event or null.
   */
  async sendProtocolCommand<Code extends number>({ command, params, shouldWaitResponse, shouldParse }: ProtocolCommand<Code>): Promise<unknown> {
    const instruction = buildT1Packet(command, params)
    const answer = await this.core.executeCommand<BleDataEvent | null>({
      instruction,
      logContext: { request: { instruction, params } },
      isComplete: shouldWaitResponse ? firstAnswer : undefined,
    })
    return shouldParse ? dataOf(answer) : answer
  }

  getFirmwareVersion = async () => (await this.ask(T1Command.GET_FIRMWARE_VERSION)).version
  getOtaDeviceInfo = () => ({ deviceId: this.bleIns.ctx.connectionSession.deviceId })

  getWatchBasicInfo = () => this.ask(T1Command.GET_WATCH_BASIC)
  setWatchBasicInfo = (params: T1WatchBasicSettings) => this.sendProtocolCommand({ command: T1Command.SET_WATCH_BASIC, params })

  /**
   * Reading and writing share one code: `action` 0 makes the second byte 0, and the setter, which
   * leaves `action` out, gets 1 there.
   */
  getOsaStatus = () => this.ask(T1Command.SET_OSA, { action: 0 })
  setOsaStatus = ({ enabled }: { enabled: boolean }) => this.sendProtocolCommand({ command: T1Command.SET_OSA, params: { enable: enabled ? 1 : 0 } })

  getSedentaryReminder = () => this.ask(T1Command.GET_SEDENTARY)
  setSedentaryReminder = (params: T1SedentaryReminder) => this.sendProtocolCommand({ command: T1Command.SET_SEDENTARY, params })

  /**
   * Takes no parameters, since the same code with `isClear` set is the instruction that clears the
   * alarms.
   */
  getAlarmClock = () => this.ask(T1Command.GET_ALARM_CLOCK)
  setAlarmClock = (params: T1AlarmClock[]) => this.sendProtocolCommand({ command: T1Command.SET_ALARM_CLOCK, params })

  getStepTarget = () => this.ask(T1Command.GET_STEP_TARGET)
  /**
   * Waits for the watch, unlike the other setters here, but resolves with the raw event because it
   * does not ask for parsing.
   */
  setStepTarget = (params: T1StepTarget) => this.sendProtocolCommand({ command: T1Command.SET_STEP_TARGET, params, shouldWaitResponse: true })

  private ask<Code extends number>(command: Code, params?: T1Params<Code>) {
    return this.sendProtocolCommand({ command, params, shouldWaitResponse: true, shouldParse: true }) as Promise<T1Data<Code>>
  }

  /**
   * Only a failed sending is swallowed. An error while encoding still rejects, as it is thrown
   * before the `catch` is attached.
   */
  private async sendWeather({ weather, temperature, maxTemperature, minTemperature, humidity, city }: Partial<WeatherInfo>) {
    // The back end's weather has no air quality, so the humidity takes its place.
    const instruction = buildT1Packet(T1Command.SET_WEATHER, { weather, temperature, maxTemperature, minTemperature, aqi: humidity, address: city })
    // The queue logs a failure.
    await this.core.executeCommand({ name: '同步设备天气', instruction }).catch(() => {})
  }
}
