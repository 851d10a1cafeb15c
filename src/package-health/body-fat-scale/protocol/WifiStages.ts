import type { ScaleOperation } from '../api/config'
import { encodeBase64 } from '@/utils/base64'
import { scaleDataUrl, scaleSettings } from '../settings'
import { splitInto16, textToCodes } from '../vocabulary/bytes'
import { ScaleSdkError } from '../vocabulary/errors'
import { ScaleProtocol } from './ScaleProtocol'

const LONGEST_SSID = 32
const LONGEST_PASSWORD = 64

export type WifiSettings = Partial<Pick<ScaleOperation, 'wifiSsid' | 'wifiPwd' | 'dataServerUrl' | 'otaServerUrl' | 'encryptKey'>>

/**
 * What a scale is told, one after the other. It accepts a `start` with the next higher code, and so acknowledges each
 * `chunk`.
 */
const STAGES = [
  { item: 'ssidCmdData', start: 0x60, chunk: 0x62 },
  { item: 'pwdCmdData', start: 0x64, chunk: 0x66 },
  { item: 'dataServerUrlData', start: 0x68, chunk: 0x6A },
  { item: 'otaServerUrlData', start: 0x6E, chunk: 0x70 },
] as const
export const Stage = { SSID: 0, PASSWORD: 1, DATA_SERVER: 2, FIRMWARE_SERVER: 3 }

/** Tells a scale its network and the servers that it talks to by itself. The scale's answers drive it. */
export abstract class WifiStages extends ScaleProtocol {
  /** The last chunk that was sent in the running stage, from 1. */
  currentCmdNo = 0
  ssidCmdData: number[][] = []
  pwdCmdData: number[][] = []
  dataServerUrlData: number[][] = []
  otaServerUrlData: number[][] = []
  /** In one frame, however long. */
  encryptKeyCmdData: number[] = []
  /** On the data host. */
  protected readonly dataServerPath: string = 'wsps'

  /** The settings are laid over the operation's. What neither holds, even empty, gets the vendor's value. */
  async doPrepareSetWifi(settings: WifiSettings = {}) {
    const { wifiSsid = '', wifiPwd = '', dataServerUrl = `${scaleDataUrl(this.dataServerPath)}?code=`, otaServerUrl = scaleSettings.firmwareUrl, encryptKey = scaleSettings.payloadKey } = { ...this.operation, ...settings }
    if (!wifiSsid || wifiSsid.length > LONGEST_SSID)
      throw new ScaleSdkError('WIFI_SSID_ERROR')
    if (wifiPwd.length > LONGEST_PASSWORD)
      throw new ScaleSdkError('WIFI_PASSWORD_ERROR')
    this.ssidCmdData = splitInto16(textToCodes(encodeBase64(wifiSsid)))
    this.pwdCmdData = splitInto16(textToCodes(wifiPwd))
    this.dataServerUrlData = splitInto16(textToCodes(dataServerUrl))
    this.otaServerUrlData = splitInto16(textToCodes(otaServerUrl))
    this.encryptKeyCmdData = textToCodes(encryptKey)
    this.currentCmdNo = 0
    await this.beginStages()
  }

  sendWifiSsid() {
    return this.sendNextChunk(Stage.SSID)
  }

  sendWifiPwd() {
    return this.sendNextChunk(Stage.PASSWORD)
  }

  sendDataServerUrl() {
    return this.sendNextChunk(Stage.DATA_SERVER)
  }

  sendOtaServerUrl() {
    return this.sendNextChunk(Stage.FIRMWARE_SERVER)
  }

  sendEncryptKey() {
    return this.writeWifiData(0x72, this.encryptKeyCmdData.length + 4, this.currentCmdNo, ...this.encryptKeyCmdData)
  }

  /** The checksum is put behind the frame. */
  protected abstract writeWifiData(...frame: number[]): Promise<unknown>

  protected beginStages(): Promise<unknown> {
    return this.startStage(Stage.SSID)
  }

  protected startStage(stage: number) {
    const { start, item } = STAGES[stage]
    return this.writeWifiData(start, 0x04, this[item].length)
  }

  /** Whether the answer belonged to a stage. `value` is its byte 2. */
  protected async handleStageAnswer(code: number, value: number) {
    const accepted = STAGES.findIndex(({ start }) => start + 1 === code)
    const acknowledged = STAGES.findIndex(({ chunk }) => chunk + 1 === code)
    if (accepted >= 0 && value === 1)
      await this.beginItem(accepted)
    if (acknowledged >= 0)
      await this.continueItem(acknowledged, value)
    return accepted >= 0 || acknowledged >= 0
  }

  /** After the last chunk of a stage. */
  protected endStage(stage: number) {
    return this.startAfter(stage)
  }

  private startAfter(stage: number): Promise<unknown> {
    return stage === Stage.FIRMWARE_SERVER ? this.sendEncryptKey() : this.startStage(stage + 1)
  }

  private async beginItem(stage: number) {
    this.currentCmdNo = 0
    // An open network has no password. A scale without a server's address is not set up, and must not say that it is.
    const isOpenNetwork = stage === Stage.PASSWORD && !this.pwdCmdData.length
    await (isOpenNetwork ? this.startAfter(stage) : this.sendNextChunk(stage))
  }

  private async continueItem(stage: number, received: number) {
    this.currentCmdNo = received
    if (received < this[STAGES[stage].item].length)
      return this.sendNextChunk(stage)
    this.currentCmdNo = 0
    return this.endStage(stage)
  }

  private async sendNextChunk(stage: number) {
    const { item, chunk } = STAGES[stage]
    const bytes = this[item][this.currentCmdNo]
    if (bytes)
      await this.writeWifiData(chunk, bytes.length + 4, ++this.currentCmdNo, ...bytes)
  }
}
