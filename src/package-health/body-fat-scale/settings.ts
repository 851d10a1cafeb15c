import { scaleCloudHost } from '@/utils/editions'

/** What is agreed with the scales' vendor. */
export const scaleSettings = {
  appId: import.meta.env.VITE_SCALE_APP_ID,
  payloadKey: import.meta.env.VITE_SCALE_PAYLOAD_KEY,
  /** Opens the user slots that this app registers on a scale. */
  userKey: Number(import.meta.env.VITE_SCALE_USER_KEY),
  /** What a scale is given for a network without a password. */
  wifiPassword: import.meta.env.VITE_SCALE_WIFI_PASSWORD,
  firmwareUrl: import.meta.env.VITE_HOST_SCALE_FIRMWARE,
}

export const scaleCloudUrl = (path: string) => `${scaleCloudHost}/open_api/${path}`

/** Where a scale with Wi-Fi sends its measurements. */
export const scaleDataUrl = (path: string) => `${import.meta.env.VITE_HOST_SCALE_DATA}/wifi_api/${path}`
