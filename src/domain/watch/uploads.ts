export interface WatchReportOptions {
  /** Read all that the watch holds, not only what the back end lacks. */
  isPullAll?: boolean
}

/** The options, and whose watch is read. A session refuses to run without all three. */
export interface WatchReportParams extends WatchReportOptions {
  userId?: number
  deviceId?: string
  deviceType?: string
}

export interface OffsetEntry {
  dataType: string
  /** Where the last upload ended. Its unit depends on the watch's family. */
  currentOffset: number
}

export interface BluetoothDataUpload {
  userId: number
  /** The watch's address without colons; for Huawei its serial number. */
  deviceId: string
  deviceType: string
  dataType: string
  currentOffset: number
  clientType: 'miniapp'
  /** `hex` is a packet as spaced hex text or, from a vendor's kit, JSON text. */
  payloadList: { hex: string, uploadTime: number, crcResult: 'ok' }[]
}

/** What a session has read of one data type. */
export interface UploadGroup {
  record: BluetoothDataUpload
  /** The data type's name in the log. */
  desc: string
  /** Its key in the result, where that is not the data type. */
  key?: string
  /** For a stored group: the days on which the back end refused it while it took others. */
  refusedOn?: string[]
}

/** The scatter plot of one night's heartbeat intervals. */
export interface LorenzRecord {
  date: string
  drawArr: unknown[]
  heartHealth: unknown
  luoentzIndex: unknown[]
  luoentzPro: unknown[]
  starIndexs: unknown[]
}
