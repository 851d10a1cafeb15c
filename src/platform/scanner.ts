export interface ScanResult {
  errMsg?: string
  result?: string
  /** Where a mini-programme's own code leads. */
  path?: string
}

/** Camera only. Rejects with the system's failure, also when the user leaves the scanner. */
export function openScanner() {
  return new Promise<ScanResult>((resolve, reject) => {
    uni.scanCode({ onlyFromCamera: true, success: resolve, fail: reject })
  })
}
