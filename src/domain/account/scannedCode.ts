function isDeviceCode(text: string) {
  try {
    const code = JSON.parse(text)
    return !!(code?.scan_id && code.device_id)
  }
  catch {
    return false
  }
}

/** What a code scanned on the mine tab is for: an activity's clock-in, a measuring device, or nothing we know. */
export function kindOfCode(text: string) {
  if (text.includes('clockIn:'))
    return 'clockIn'
  return isDeviceCode(text) ? 'device' : 'unknown'
}
