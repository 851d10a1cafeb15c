import type { WeatherInfo } from '@/domain/watch/weather'
import { ApiModel } from '@/api/model'
import { getCurrentLocation } from '@/utils/tools/location'
import { bluetoothLogger } from '../logger'

export interface WeatherSync {
  send: (weather: Partial<WeatherInfo>) => Promise<unknown>
  /** Logged when the location, the request or `send` fails. */
  failureText: string
}

const LOCATION_PROMPT = { title: '温馨提示', content: '需要获取您的位置信息同步设备天气信息，请前往设置开启定位权限', confirmText: '去开启' }

const twoDecimals = (degrees: number) => Number(degrees.toFixed(2))

/** Gives the watch the weather of where the phone is, unless the link changes meanwhile. Never rejects. */
export async function syncWeather({ send, failureText }: WeatherSync, isCurrent: () => boolean) {
  try {
    const { latitude, longitude } = await getCurrentLocation({ modalOptions: LOCATION_PROMPT })
    if (!isCurrent())
      return
    const { data } = await ApiModel.health.GetWeatherInfo({ lat: twoDecimals(latitude), lng: twoDecimals(longitude) })
    if (isCurrent())
      await send(data ?? {})
  }
  catch (failure) {
    if (isCurrent())
      bluetoothLogger.error(failureText, { error: failure })
  }
}
