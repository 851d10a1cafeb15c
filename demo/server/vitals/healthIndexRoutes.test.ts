/*
 * Tests the health overview through the API client, with the clock fixed and the father signed in.
 * Expected figures are mostly read from the same generated readings that the route uses, so they
 * follow the data. Cases that need an abnormal reading move the clock to just after one.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { DAUGHTER, FATHER, MOTHER, newPerson, people, personById, UNCLE } from '../data/people'
import { newestReading, readingsOf } from '../data/readings'
import { NOT_YET_UPLOADED } from '../data/readings/calendar'

/**
 * Texts are read as UTC+8, whatever the zone of the machine.
 */
const at = (text: string) => Date.parse(`${text}+08:00`)
const ask = async (id: number | '') => (await ApiModel.health.GetHealthMainInfo({ id })).data

beforeEach(() => {
  // Only Date is faked, so real timers still run and awaited requests can finish.
  vi.useFakeTimers({ now: at('2026-05-12T15:04'), toFake: ['Date'] })
  signInAs(FATHER)
})

it('answers with the watch and the newest readings of the user or of a member', async () => {
  // An empty id asks for the signed-in user, here the father.
  for (const [id, person, deviceType, wearCount] of [['', personById(FATHER), 'T1', 424], [MOTHER, personById(MOTHER), 'X3', 411]] as const) {
    const stepsToday = readingsOf(person, 'steps', at('2026-05-12T00:00')).reduce((sum, { value }) => sum + value, 0)
    const { systolic, diastolic } = newestReading(person, 'bloodPressure')!.value
    expect(await ask(id)).toMatchObject({
      user: { id: person.id },
      watchType: 0,
      deviceType,
      adorn: { wearCount },
      hrData: { hr: newestReading(person, 'heartRate')!.value, hrTime: at('2026-05-12T14:40') / 1000, hrMessage: '正常' },
      stepData: { step: stepsToday },
      dbpData: { GDbp: systolic, DDbp: diastolic },
    })
  }
})

it('calls an abnormal reading so', async () => {
  const father = personById(FATHER)
  const [from, now] = [at('2026-04-01T00:00'), Date.now()]
  // Once the upload delay has passed, this reading is the newest one the route can see.
  vi.setSystemTime(readingsOf(father, 'bloodPressure', from).find(({ value }) => value.systolic >= 140)!.time + NOT_YET_UPLOADED)
  expect((await ask('')).dbpData!.DbpMessage).toBe('1级高血压')
  // The clock goes back first, so that the search for a stress reading covers the same range as
  // the one before.
  vi.setSystemTime(now)
  vi.setSystemTime(readingsOf(father, 'stress', from).find(({ value }) => value >= 80)!.time + NOT_YET_UPLOADED)
  expect((await ask('')).pressureData!.level).toBe(4)
})

it('leaves out what was never measured', async () => {
  const daughter = await ask(DAUGHTER)
  // The daughter has no watch, yet does have a blood pressure.
  expect([daughter.watchType, daughter.dbpData?.DbpMessage, daughter.sleepData, daughter.stepData]).toEqual([-1, '正常', undefined, undefined])

  people.push(newPerson({ id: 2000, phone: '13900000000', name: '新用户', sex: '1', birthday: '1960-01-01' }))
  signInAs(2000)
  const { user, ...newcomer } = await ask('')
  // toEqual ignores keys whose value is undefined, so metrics without readings need not be named.
  expect(newcomer).toEqual({ demonstrate: 0, watchType: -1, deviceType: null, adorn: { wearCount: 0, activeWear: 0, dormancy: 0 } })
})

it.each([UNCLE, 9999])('refuses %d, who is no accepted member', async (id) => {
  await expect(ask(id)).rejects.toBeDefined()
  // Exactly one toast is expected, with the same text for both ids.
  expect(toastTexts()).toEqual(['无权查看该用户的数据'])
})
