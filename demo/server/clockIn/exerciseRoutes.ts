/*
 * Offers a fixed list of sports, lists one day's sessions of a person and stores new ones. A new
 * session names a sport by its id in the catalogue, and its calories are worked out before it goes
 * into writtenExercise. The day's list is read through exerciseOf instead, with times turned into
 * minutes and text.
 */
import type { Routes } from '../endpoint'
import type { SportClockIn, SportClockInRecord, SportItem } from '@/domain/clockIn/exercise'
import dayjs from 'dayjs'
import { kcalBurnt } from '@/domain/clockIn/exercise'
import { RecordType } from '@/domain/vitals/metricCodes'
import { exerciseOf } from '../data/readings'
import { MINUTE } from '../data/readings/calendar'
import { writtenExercise } from '../data/readings/exercise'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { picture } from '../pictures/address'
import { rewardClockIn } from '../points/clockInRewards'
import { timeText } from '../records/recordAnswer'

/**
 * Ids come from the position: 慢跑, the fifth row, gets id 5. A row inserted higher up would shift
 * the later ids, so a form would then choose another sport.
 */
const SPORTS: [name: string, icon: string, kcalInHalfAnHour: number][] = [
  ['散步', 'person-walking-light', 100],
  ['快走', 'running-shoe', 165],
  ['太极拳', 'yin-yang', 105],
  ['广场舞', 'woman-dancing-light', 150],
  ['慢跑', 'person-running-light', 240],
  ['骑自行车', 'person-biking-light', 180],
  ['游泳', 'person-swimming-light', 210],
  ['乒乓球', 'ping-pong', 140],
  ['羽毛球', 'badminton', 190],
  ['瑜伽', 'person-in-lotus-position-light', 85],
  ['爬山', 'mountain', 225],
  ['做家务', 'broom', 90],
]

const catalogue = SPORTS.map(([name, icon, kcal], index): SportItem => ({ id: index + 1, name, imageUrl: picture('icon', icon), kcal, minutes: 30 }))

export const exerciseClockIn: Routes = {
  'POST customer/healthSports/findSportsList': () => pageOf(catalogue, { pageSize: catalogue.length }),

  'POST customer/healthSports/findHealthSportsList': ({ user, params }) => {
    const day = dayjs(params.dates)
    const records = exerciseOf(personShown(user, params.userId), +day, +day.endOf('day'))
      .map(({ name, start, end, kcal }): SportClockInRecord => ({ sportName: name, minutes: (end - start) / MINUTE, totalKcal: kcal, createTime: timeText(end) }))
    // Reversing in place is harmless here, since `map` has just made a new array.
    return pageOf(records.reverse(), params)
  },

  'POST customer/healthSports/addHealthSports': ({ user, params }) => {
    const { userId, list, time } = params as SportClockIn
    const person = personShown(user, userId)
    // An unreadable time gives NaN, which is falsy and so refused. An undefined one passes,
    // because dayjs then takes the present moment.
    const end = dayjs(time).valueOf() || refuse('请选择日期')
    if (!list?.length)
      refuse('请选择运动')
    // The whole list is mapped before anything is pushed, so one unknown sport refuses the form
    // without storing the sports before it.
    writtenExercise.push(...list.map(({ sportId, minutes }) => {
      const sport = catalogue.find(({ id }) => id === sportId) ?? refuse('该运动不存在')
      // All sports of a form share one end. With 18:00 given, 30 minutes start at 17:30 and 20
      // minutes at 17:40.
      return { personId: person.id, name: sport.name, start: end - minutes * MINUTE, end, kcal: kcalBurnt(sport, minutes) }
    }))
    // The session is kept under `person`, but the reward goes to the caller.
    rewardClockIn(user, RecordType.Exercise)
  },
}
