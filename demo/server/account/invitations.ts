/*
 * Builds the list of people whom someone invited. Those with a registration in the demo come
 * first, taken from their profiles, and the made-up acquaintances of the inviter follow in the
 * same form.
 */
import type { Person } from '../data/people'
import type { InviteRecord } from '@/domain/account/organization'
import dayjs from 'dayjs'
import { FATHER, MOTHER, personById, profileOf } from '../data/people'
import { randomFor } from '../data/random'
import { daysAgo, registrations, TIME_PATTERN } from './organizations'

/** The father's neighbours and his morning exercise group, and two friends of the mother's. They have no accounts in the demo. Women and men alternate. */
const ACQUAINTANCES: Record<number, string[]> = {
  [FATHER]: '王桂兰 李德明 张淑珍 刘国强 赵玉梅 孙志远 周凤英 吴永康 郑美华 冯振海 蒋素芬 沈家栋 韩丽娟 杨宝林 朱月琴 秦学文 许惠芳 何长青 吕秀云 施广田 曹爱莲 严守义 金雅琴 魏德顺'.split(' '),
  [MOTHER]: ['王桂芳', '赵德明'],
}

/**
 * An "hour" has seven seconds more, so that times don't look copied: one hour after 09:42:17 is
 * 10:42:24.
 */
const hoursLater = (time: string, hours: number) => dayjs(time).add(hours * 3607, 'second').format(TIME_PATTERN)

function acquaintance(name: string, index: number): InviteRecord {
  const random = randomFor('invited', name)
  // They lie nine days apart: index 0 is 2 days ago, index 3 is 29. Hours and minutes start at 10,
  // so they need no padding to fit `TIME_PATTERN`.
  const createTime = daysAgo(2 + index * 9, `${random.between(10, 20)}:${random.between(10, 59)}:${random.between(10, 59)}`)
  // Activation follows within 240 hours. Index 1 registered 11 days ago, so that is past by now,
  // but for index 0 with its 2 days it could lie in the future.
  const wasActivated = index > 0 && random.chance(0.75)
  return {
    name,
    sex: index % 2 ? '1' : '2',
    age: random.chance(0.9) ? random.between(56, 81) : null,
    phone: `1390000${random.between(1000, 9999)}`,
    createTime,
    actTime: wasActivated ? hoursLater(createTime, random.between(1, 240)) : null,
    deviceId: wasActivated && random.chance(0.75) ? `T1260${random.between(100000, 999999)}` : null,
  }
}

export function invitedBy(inviter: Person): InviteRecord[] {
  const users = registrations.filter(({ inviterId }) => inviterId === inviter.id).map(({ personId, registeredAt }) => {
    const { name, sex, age, phone, deviceId } = profileOf(personById(personId))
    // Someone without a watch has no activation time either, since `&&` passes the missing device
    // on.
    return { name, sex, age, phone, deviceId, createTime: registeredAt, actTime: deviceId && hoursLater(registeredAt, 1) }
  })
  return [...users, ...(ACQUAINTANCES[inviter.id] ?? []).map(acquaintance)]
}
