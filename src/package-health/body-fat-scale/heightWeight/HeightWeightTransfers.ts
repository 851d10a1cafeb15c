import { Stage, WifiStages } from '../protocol/WifiStages'
import { codesToText, splitInto16, textToCodes } from '../vocabulary/bytes'
import { delayMs } from '../vocabulary/platformCall'

/** The texts that go to and fro: network and servers, the QR code that the scale shows, and the codes that it has scanned. */
export abstract class HeightWeightTransfers extends WifiStages {
  /** -1 until the scale has told it. */
  userMode = -1
  /** From the last information packet. */
  deviceType = 0
  qrCodeData: number[][] = []
  /** The pieces of the scan code that is arriving. */
  scanCodeData: number[][] = []
  protected readonly dataServerPath = 'aios'

  /** The scale shows the text as a QR code. */
  doSetQrCodeData(text: string) {
    this.qrCodeData = splitInto16(textToCodes(text))
    return this.writeData({ cmdData: [0x7E, 0x05, this.userMode & 0xFF, this.qrCodeData.length] })
  }

  async sendQrCodeData() {
    const piece = this.qrCodeData[this.currentCmdNo]
    if (piece)
      await this.writeData({ cmdData: [0x80, piece.length + 4, ++this.currentCmdNo, ...piece] })
  }

  sendEncryptKey() {
    return this.writeWifiData(0x72, this.encryptKeyCmdData.length + 4, 0x01, ...this.encryptKeyCmdData)
  }

  handleGetScanCodeData() {
    const text = codesToText(this.scanCodeData.flat())
    this.scanCodeData = []
    this.emitEvent('onGetScanData', text)
  }

  protected writeWifiData(...cmdData: number[]) {
    return this.writeData({ cmdData })
  }

  /** The scale joins the network before it wants to hear of the servers, and says so. */
  protected async endStage(stage: number) {
    if (stage !== Stage.PASSWORD)
      await super.endStage(stage)
  }

  protected async handleTransferAnswer(code: number, value: number): Promise<unknown> {
    switch (code) {
      // While it takes the name, the scale's answers hold no number and no result.
      case 0x61:
        return this.currentCmdNo === 0 && this.handleStageAnswer(code, 1)
      case 0x63:
        return this.handleStageAnswer(code, this.currentCmdNo)
      case 0x65:
        return this.handleStageAnswer(code, 1)
      case 0x74:
        await this.writeWifiData(0x75, 0x04, 0x01)
        await delayMs(100)
        return this.startStage(Stage.DATA_SERVER)
      case 0x73:
        return value === 1 && this.emitEvent('onGetSetWifiResult', true)
      case 0x77:
        return this.emitEvent('onGetQueryWifiConnectStatusResult', value)
      case 0x7F:
        if (value !== 1)
          return
        this.currentCmdNo = 0
        return this.sendQrCodeData()
      case 0x81:
        return this.sendQrCodeData()
      default:
        return this.handleStageAnswer(code, value)
    }
  }

  /** The scale repeats a piece that it misses the acknowledgement of. */
  protected async handleScanCode(packet: number[]) {
    const [, , , count, number] = packet
    if (number === 1)
      this.scanCodeData = []
    if (number === this.scanCodeData.length + 1)
      this.scanCodeData.push(packet.slice(5, -1))
    await this.writeData({ cmdData: [0x25, 0x05, this.deviceType, number] })
    if (number === count && this.scanCodeData.length === count)
      this.handleGetScanCodeData()
  }
}
