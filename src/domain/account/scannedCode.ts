/** The code that a body-composition analyser shows for a measurement. */
export interface BodyScanCode {
  scan_id: string
  device_id: string
}

export function readBodyScanCode(text: string): BodyScanCode | null {
  try {
    const code = JSON.parse(text)
    return code?.scan_id && code.device_id ? code : null
  }
  catch {
    return null
  }
}

/** What a code scanned on the mine tab is for: an activity's clock-in, a measuring device, or nothing we know. */
export function kindOfCode(text: string) {
  if (text.includes('clockIn:'))
    return 'clockIn'
  return readBodyScanCode(text) ? 'device' : 'unknown'
}
