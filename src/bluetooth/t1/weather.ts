/*
 * Turns a weather report into the bytes of the watch's weather command. The condition text is
 * looked up backwards in the table, and the place name is cut to what fits into one write.
 */
import type { T1WeatherInfo } from './types'
import { utf8Bytes } from '@/utils/utf8'
import { T1Command } from './commands'
import { littleEndian } from './frame'

const UNKNOWN_WEATHER = 153
/** What one write has room for after the header. */
const MAX_PLACE_BYTES = 237

export const t1WeatherText: Record<number, string> = {
  0: '晴',
  4: '多云',
  5: '晴间多云',
  6: '晴间多云',
  7: '大部多云',
  8: '大部多云',
  9: '阴',
  10: '阵雨',
  11: '雷阵雨',
  12: '雷阵雨伴有冰雹',
  13: '小雨',
  14: '中雨',
  15: '大雨',
  16: '暴雨',
  17: '大暴雨',
  18: '特大暴雨',
  19: '冻雨',
  20: '雨夹雪',
  21: '阵雪',
  22: '小雪',
  23: '中雪',
  24: '大雪',
  25: '暴雪',
  26: '浮尘',
  27: '扬沙',
  28: '沙尘暴',
  29: '强沙尘暴',
  30: '雾',
  31: '霾',
  32: '风',
  33: '大风',
  34: '飓风',
  35: '热带风暴',
  36: '龙卷风',
  37: '冷',
  38: '热',
  [UNKNOWN_WEATHER]: '未知',
}

/** Cut between characters. */
function placeBytes(place: string) {
  const bytes: number[] = []
  for (const character of place) {
    const own = utf8Bytes(character)
    // A character that doesn't fit whole ends the name: of 80 characters with 3 bytes each, 79
    // fill the 237 bytes.
    if (bytes.length + own.length > MAX_PLACE_BYTES)
      break
    bytes.push(...own)
  }
  return bytes
}

const whole = (value?: number | string) => Number.parseInt(String(value), 10)

export function encodeWeather({ weather, temperature, minTemperature, maxTemperature, aqi, address }: T1WeatherInfo) {
  // Numeric keys are listed in ascending order, so a text that stands twice gets its lower code:
  // '晴间多云' gives 5, not 6. A missing or unlisted text gives 153.
  const code = Object.keys(t1WeatherText).map(Number).find(code => t1WeatherText[code] === weather) ?? UNKNOWN_WEATHER
  const place = placeBytes(address ?? '')
  return [T1Command.SET_WEATHER, code, ...[temperature, minTemperature, maxTemperature].map(whole), ...littleEndian(whole(aqi), 2), place.length, ...place]
}
