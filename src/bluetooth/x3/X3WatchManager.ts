/*
 * Drives an X3 watch by joining a shared driver core to the X3 frame builders and parsers. A
 * command goes from a public method through buildX3Packet to the core's executeCommand. Its answer
 * comes back as a notification, which verifyDataIsCurCmd matches to the command and a parser turns
 * into a record. The core also receives the X3 hooks for login, reports and clearing history. Live
 * ECG is left to an X3EcgSession built on this same link, and firmware updates to a separate
 * engine.
 */
import type { BleDataEvent } from '../ble/types'
import type { BleCommand } from '../commands'
import type { WatchManager } from '../driver/contract'
import type { EcgSessionHandlers } from '../driver/ecg'
import type { OtaStartOptions, OtaStopOptions } from '../driver/ota'
import type { X3Builder, X3BuilderArgs } from './protocol/builders'
import type { X3Parser } from './protocol/parsers'
import type { X3HeartRateWarning, X3MedicineReminderDraft, X3SedentarySetting } from './protocol/records'
import { CommonBle } from '../ble/CommonBle'
import { BleCommandTransport } from '../commands'
import { commandLinkProfile, connectsWith, onScanStateChange } from '../driver/bleDriver'
import { DriverCore } from '../driver/DriverCore'
import { otaEngine } from '../driver/ota'
import { driverTexts } from '../driver/texts'
import { initialiseX3 } from './initialise'
import { acknowledge, firstAnswer, verifyDataIsCurCmd } from './notifications'
import { buildX3Packet } from './protocol/builders'
import { ANSWERS, COMMANDS } from './protocol/characteristics'
import { describeX3Command } from './protocol/descriptions'
import { parseX3Packet } from './protocol/parsers'
import { X3EcgSession } from './X3EcgSession'
import { clearX3History, x3ReportController } from './X3ReportSession'

/**
 * The spread comes first so that the X3 ids win over anything of the same name in the shared
 * profile.
 */
const x3ConnectProfile = {
  ...commandLinkProfile,
  deviceType: 'X3',
  serviceId: COMMANDS.serviceId,
  writeCharacteristicId: COMMANDS.characteristicId,
  notifyCharacteristicId: ANSWERS.characteristicId,
}

/** 38.1 °C. */
const FEVER_THRESHOLD = 381

export class X3WatchManager extends CommonBle implements WatchManager {
  /**
   * Unset before the first `new` and again after the kept instance is destroyed.
   */
  private static instance?: X3WatchManager

  deviceType = 'X3'

  /**
   * Field order matters from here on: core reads ecg, and the fields further down copy functions
   * out of core, so neither may move below its users.
   */
  private readonly ecg: X3EcgSession = new X3EcgSession(this)
  private readonly core: DriverCore<BleCommand> = new DriverCore<BleCommand>({
    owner: 'X3',
    texts: driverTexts('X3', { reportAnnounced: '健康数据上报完成，已发送页面刷新事件' }),
    link: this,
    listeners: { bleData: (packet: BleDataEvent) => acknowledge(this, packet), bleScanState: onScanStateChange },
    transport: new BleCommandTransport(this),
    // The battery read carries no instruction, so it is logged under its command name instead.
    describeCommand: ({ instruction }, name) => ({ name: 'X3设备指令', command: instruction ? describeX3Command(instruction) : name || '未知指令', request: instruction }),
    // Passing isComplete is what makes a command wait: query passes one, the setters do not.
    // matchResponse closes over the command so that an answer can be compared with the instruction
    // sent.
    completeCommand: command => ({ ...command, waitResponse: !!command.isComplete, matchResponse: answer => verifyDataIsCurCmd(answer, command) }),
    ecg: this.ecg,
    initialise: initialiseX3,
    clearHistory: clearX3History,
    report: { run: options => x3ReportController.run(options, this), abort: x3ReportController.abort, delayMs: 0 },
    // An instance that is not the kept one must leave the slot alone, or it would drop a driver
    // still in use.
    onDestroy: () => {
      if (X3WatchManager.instance === this)
        X3WatchManager.instance = undefined
    },
  })

  executeCommand = this.core.executeCommand
  createCommandScope = this.core.createCommandScope
  connectDevice = connectsWith(x3ConnectProfile, this, this.core, 'connectDevice 中止：设备 MAC 为空')
  clearIfOwed = this.core.clearIfOwed
  reportData = this.core.reportData
  abortReport = this.core.abortReport
  beforeDisconnect = this.core.beforeDisconnect
  destroy = this.core.destroy

  subscribeEcg = (handlers?: EcgSessionHandlers) => this.ecg.subscribeEcg(handlers)
  startEcg = () => this.ecg.startEcg()
  stopEcg = () => this.ecg.stopEcg()
  teardownEcg = () => this.ecg.teardownEcg()
  resetEcgSession = () => this.ecg.resetEcgSession()

  /**
   * Start and stop look the engine up by the same key, so a change to one must be made in the
   * other.
   */
  startOta = (options: OtaStartOptions) => otaEngine('x3Ota').start(options)
  stopOta = (options?: OtaStopOptions) => otaEngine('x3Ota').stop(options)

  /** Gives the one driver until that is destroyed. */
  constructor() {
    super()
    // An object returned from a constructor becomes the result of `new`, so a later call yields
    // the stored instance and not the one just built.
    return X3WatchManager.instance ??= this
  }

  /** The watch need not be told. */
  async unbindDevice() {}

  async getFirmwareVersion() {
    return (await this.query('getFirmwareVersion', 'parseFirmwareVersion'))?.versionCode ?? ''
  }

  getOtaDeviceInfo() {
    return { deviceId: this.bleIns.ctx.connectionSession.deviceId || '' }
  }

  // A getter gives null for an answer that can't be read. A setter resolves when it is written: the watch confirms nothing.
  getSedentaryReminder = () => this.query('getSedentaryReminder', 'parseSedentaryReminder')
  setSedentaryReminder = (setting: X3SedentarySetting) => this.sendProtocolCommand('setSedentaryReminder', [setting])
  getHeartRateWarning = () => this.query('getHeartRateWarn', 'parseHeartRateWarn')
  setHeartRateWarning = (warning: X3HeartRateWarning) => this.sendProtocolCommand('setHeartRateWarn', [warning])
  getMedicineReminder = () => this.query('getMedicineReminder', 'parseMedicineReminder')
  setMedicineReminder = (reminders: X3MedicineReminderDraft[]) => this.sendProtocolCommand('setMedicineReminder', [reminders])
  /**
   * The builder derives its switch byte from this number: 381 is sent as 2, 01, 7D, and 0 as 0,
   * 00, 00.
   */
  setBodyTemperatureWarning = ({ enabled }: { enabled: boolean }) => this.sendProtocolCommand('setBodyTempWarn', [enabled ? FEVER_THRESHOLD : 0])

  /**
   * For commands without arguments. The first notification of the right group ends the wait,
   * whatever its id, so refusing an answer to some other command of that group is the parser's
   * part.
   */
  private async query<Parser extends X3Parser>(command: X3Builder, parser: Parser) {
    const answer = await this.sendProtocolCommand(command, [], firstAnswer)
    return parseX3Packet(parser, answer?.value)
  }

  /**
   * Building comes before sending, so a value the builder refuses rejects the promise with nothing
   * written. The log takes args[0] because the commands sent from this class have at most one
   * argument.
   */
  private async sendProtocolCommand<Name extends X3Builder>(command: Name, args: X3BuilderArgs<Name>, isComplete?: () => boolean) {
    const instruction = buildX3Packet(command, ...args)
    return this.executeCommand<BleDataEvent | null>({ name: `X3协议指令-${command}`, instruction, isComplete, logContext: { request: { instruction, params: args[0] } } })
  }
}
