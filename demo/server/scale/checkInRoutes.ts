/*
 * Serves the weight check-in: a person's latest weight beside the one before it, and the photos of
 * the body's shape. Every route first passes the asked user id through `personShown` and works on
 * the person this returns. Weights come from the health records, photos from the `photos` table,
 * which the add route pushes to, the two reading routes filter and `removalOfBodyPhoto` splices.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { BodyShapePhoto, LatestWeightDetail } from '@/domain/scale/latestWeight'
import dayjs from 'dayjs'
import { BodyPhotoType } from '@/domain/scale/latestWeight'
import { FATHER, MOTHER } from '../data/cast'
import { dayOf, timeOn } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { picture } from '../pictures/address'
import { recordAnswer } from '../records/recordAnswer'
import { recordsOf } from '../records/records'
import { nextId, table } from '../state'
import { BMI_LEVELS, bmiLevelOf, bodyIndicesOf } from './bodyIndices'

const photos = table<BodyShapePhoto & { personId: number, fileType: BodyPhotoType, time: number }>(() => ([
  [FATHER, BodyPhotoType.Front, 'man-standing-light'],
  [MOTHER, BodyPhotoType.Front, 'woman-standing-light'],
  [MOTHER, BodyPhotoType.Side, 'woman-walking-light'],
] as const).map(([personId, fileType, motif], index) => ({ id: index + 1, personId, fileType, time: timeOn(dayOf(Date.now()) - 1, 7), imageUrl: picture('goods', motif) })))

/** Oldest first. */
const photosOf = (person: Person, type: BodyPhotoType) => photos.filter(({ personId, fileType }) => personId === person.id && fileType === type).sort((a, b) => a.time - b.time)

/**
 * Counts on `recordsOf` giving the oldest first: the last weight is the latest and the last but
 * one is `previousValue`, which stays undefined after a single weighing.
 */
function latestWeightOf(person: Person): LatestWeightDetail | undefined {
  const weights = recordsOf(person, 'weight')
  if (!weights.length)
    return
  const { id, dataValue, time, upType, bmiInfo } = recordAnswer(person, weights.at(-1)!)
  const list = BMI_LEVELS.map(({ levelName, endValue }) => ({ levelIntervalName: levelName, endValue }))
  // A weight by hand leaves the indices as the scale last measured them.
  const onScale = weights.filter(({ body }) => body).at(-1)
  // Without any weighing on a scale this gives undefined, so both lists are absent rather than
  // empty.
  const group = (good: boolean) => onScale && bodyIndicesOf(person, onScale).filter(({ isGood }) => isGood === good).map(({ item }) => item)
  return {
    id,
    dataValue,
    previousValue: weights.at(-2)?.value.toString(),
    time,
    upType,
    bmiInfo: bmiInfo && { ...bmiInfo, ...bmiLevelOf(bmiInfo.bmi), list },
    attentionList: group(false),
    goodList: group(true),
  }
}

/**
 * Looks up the photo and checks the right to it at once, but removes it only when the returned
 * function is called. The index is taken at that later moment, so photos added or removed in
 * between do not shift it.
 */
export function removalOfBodyPhoto(user: Person, id: unknown) {
  const photo = photos.find(photo => photo.id === Number(id)) ?? refuse('该图片不存在')
  personShown(user, photo.personId)
  return () => void photos.splice(photos.indexOf(photo), 1)
}

export const weightCheckIn: Routes = {
  'GET customer/healthData/findLatestWeightDetail': ({ user, params }): LatestWeightDetail | null => {
    const person = personShown(user, params.userId)
    const weight = latestWeightOf(person)
    const [front, side] = [BodyPhotoType.Front, BodyPhotoType.Side].map(type => photosOf(person, type).at(-1))
    // Someone with photos but no weight still gets an answer, as spreading undefined adds no
    // fields. The side photo goes out as `backUrl` and `backId`.
    return weight || front || side ? { ...weight, frontUrl: front?.imageUrl, frontId: front?.id, backUrl: side?.imageUrl, backId: side?.id } : null
  },

  'POST customer/healthData/findHealthFileList': ({ user, params }): BodyShapePhoto[] =>
    photosOf(personShown(user, params.userId), params.fileType).filter(({ time }) => dayjs(time).isSame(params.dates, 'day')).map(({ id, imageUrl }) => ({ id, imageUrl })),

  'POST customer/healthData/addHealthFile': ({ user, params }) => {
    const personId = personShown(user, params.userId).id
    // An unreadable time becomes NaN, which is falsy, so it is refused before any photo is pushed.
    const time = dayjs(params.time).valueOf() || refuse('请选择日期')
    for (const { imageUrl } of params.files)
      photos.push({ id: nextId(photos), personId, fileType: params.fileType, time, imageUrl })
  },
}
