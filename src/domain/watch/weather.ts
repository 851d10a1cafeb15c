export interface WeatherInfo {
  /** In words, such as "多云". */
  weather: string
  /** All three in °C. */
  temperature: number
  maxTemperature: number
  minTemperature: number
  humidity: number
  city: string
}
