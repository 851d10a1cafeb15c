/*
 * Turns the app's weather into the payload for a Veepoo watch, with one code for now, day and
 * night, and temperatures in Fahrenheit. Missing fields fall back to defaults.
 */
import type { WeatherInfo } from '@/domain/watch/weather'
import { formatDateByPattern } from '@/utils/DateUtils'

/** The order counts: of a text such as "多云转阴", the first entry that occurs in it is taken. */
const veepooWeatherCode = Object.entries({ 晴: 0, 多云: 1, 阴: 2, 阵雨: 3, 雷阵雨: 4, 小雨: 5, 中雨: 6, 大雨: 7, 暴雨: 8, 雨夹雪: 74, 阵雪: 75, 小雪: 76, 中雪: 84, 大雪: 90, 暴雪: 100, 雾: 204, 霾: 205, 风: 206 })
const UNKNOWN_WEATHER = 212

/**
 * An exact match goes first: "雷阵雨" also contains "阵雨", which stands earlier in the table and would
 * give 3 instead of 4. An empty text matches nothing and gets 212.
 */
function codeOf(weather: string) {
  const entry = veepooWeatherCode.find(([text]) => text === weather) ?? veepooWeatherCode.find(([text]) => weather.includes(text))
  return entry?.[1] ?? UNKNOWN_WEATHER
}

/**
 * What is not a number counts as 0 °C, so it gives 32; -5 gives 23.
 */
const toFahrenheit = (celsius: unknown) => 9 * (Number(celsius) || 0) / 5 + 32

export function buildVeepooWeather({ city, weather, temperature, maxTemperature, minTemperature }: Partial<WeatherInfo> = {}, now = new Date()) {
  const code = codeOf(weather ?? '')
  return {
    cityName: city || '',
    dateTime: formatDateByPattern(now, 'YYYY-MM-DD-HH-mm'),
    todayData: [{ dateTime: formatDateByPattern(now, 'YYYY-MM-DD-HH-00'), fahrenheit: toFahrenheit(temperature), weatherStatus: code }],
    everydayData: [{
      dateTime: formatDateByPattern(now, 'YYYY-MM-DD'),
      maxFahrenheit: toFahrenheit(maxTemperature),
      minFahrenheit: toFahrenheit(minTemperature),
      ultravioletLight: 0,
      weatherByDay: code,
      weatherByNight: code,
    }],
  }
}
