/*
 * Checks three helpers of the store activities: the banner's media, the address of a shared card
 * and the time of a record.
 */
import { expect, it } from 'vitest'
import { activityMedia, activitySharePath, recordTimeText } from './storeActivity'

it('finds the picture and the address of each entry of the banner', () => {
  // Six entries give five items: the last has only empty addresses. In the fourth, the empty text
  // is skipped and 'd.mp4' serves as cover and url alike.
  const entries = [
    { type: 'Video', cover: 'a.png', url: 'a.mp4' },
    { cover: 'b.png' },
    { type: 'image', url: 'c.png', fileUrl: 'ignored.png' },
    { type: 'VIDEO', fileUrl: ['', 'd.mp4', 'e.mp4'] },
    { fileUrl: 'f.png' },
    { type: 'video', cover: '', fileUrl: [null] },
  ]
  expect(activityMedia(entries)).toEqual([
    { type: 'video', cover: 'a.png', url: 'a.mp4' },
    { type: 'image', cover: 'b.png', url: 'b.png' },
    { type: 'image', cover: 'c.png', url: 'c.png' },
    { type: 'video', cover: 'd.mp4', url: 'd.mp4' },
    { type: 'image', cover: 'f.png', url: 'f.png' },
  ])
  expect(activityMedia(null)).toEqual([])
})

it('leaves what is not known out of a shared address', () => {
  expect(activitySharePath({ sharePhone: '13800000001', inviteUserId: 1001, inviteType: 1, bizId: 7 }))
    .toBe('/info/pages/activityDetail/index?sharePhone=13800000001&inviteUserId=1001&inviteType=1&bizType=ACTIVITY&bizId=7')
  // An empty phone is dropped like a missing one, while bizType is always there.
  expect(activitySharePath({ sharePhone: '', bizId: '7' })).toBe('/info/pages/activityDetail/index?bizType=ACTIVITY&bizId=7')
})

// The weekday text can't be read as a date, so only its trailing ":15" is cut off.
it.each([
  ['2026-06-17 07:30:15', '2026-06-17 07:30'],
  ['每周三 07:30:15', '每周三 07:30'],
  [null, ''],
])('writes %s to the minute', (text, shown) => expect(recordTimeText(text)).toBe(shown))
