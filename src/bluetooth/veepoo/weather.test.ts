/*
 * Checks which code a Chinese weather text gets, and the whole payload for a fixed local time with
 * no maximum temperature.
 */
import { expect, it } from 'vitest'
import { buildVeepooWeather } from './weather'

it.each([['雷阵雨', 4], ['多云转阴', 1], ['雷阵雨转晴', 0], ['沙尘暴', 212], [undefined, 212]])('shows %s as %i', (weather, code) => {
  expect(buildVeepooWeather({ weather }).todayData[0].weatherStatus).toBe(code)
})

// The month 0 is January. The missing maximum counts as 0 °C and so becomes 32 °F.
it('writes local time and Fahrenheit', () => {
  expect(buildVeepooWeather({ city: '杭州市', weather: '小雪', temperature: 1, minTemperature: -5 }, new Date(2026, 0, 3, 7, 9))).toEqual({
    cityName: '杭州市',
    dateTime: '2026-01-03-07-09',
    todayData: [{ dateTime: '2026-01-03-07-00', fahrenheit: 33.8, weatherStatus: 76 }],
    everydayData: [{ dateTime: '2026-01-03', maxFahrenheit: 32, minFahrenheit: 23, ultravioletLight: 0, weatherByDay: 76, weatherByNight: 76 }],
  })
})
