/*
 * Drives the meal form through both of its routes and checks what it sends, in which order, and
 * what it tells the user. The requests noted by the fake host serve as evidence, so a test empties
 * them or counts them from the start. Failures are staged by intercepting single requests, which
 * lets the same open form be saved again afterwards.
 */
import type { DietRoute } from './dietForms'
import { beforeEach, expect, it, vi } from 'vitest'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useDietForm } from './useDietForm'

beforeEach(() => signInAs(FATHER))

const open = (route: DietRoute, query: Record<string, string> = {}) => mountPage(() => useDietForm(route, query)).state
/**
 * The last part of each path, without the query, in the order of sending.
 */
const sentPaths = () => host.requests.map(({ url }) => url.split('?')[0].split('/').pop())
/**
 * In the form's own shape, with seconds in the time, so it can be both filled in and compared with
 * the fields.
 */
const meal = { mealType: 6, time: '2026-06-16 19:30:00', mealExplain: '燕麦' }

it('sends only the photos it still holds, each uploaded once, after a failed upload and a failed save', async () => {
  const { fields, attachments, save } = open('addDietRecrod', { userId: `${MOTHER}` })
  await save()
  Object.assign(fields, meal)
  await save()
  expect(toastTexts()).toEqual(['请选择用餐类型', '请上传用餐图片'])

  attachments.addPhotos(['/tmp/a.png', '/tmp/b.png'])
  // The first round fails at the upload. In the second the upload succeeds and the save fails, so
  // both photos have their addresses from then on.
  for (const failing of ['UploadFileMultiple', 'addCheckFileData']) {
    host.intercept = ({ url }) => url.includes(failing) ? envelope({ code: 500 }) : undefined
    await save()
  }
  expect([host.events, attachments.photos.length]).toEqual([[], 2])

  attachments.removePhoto(0)
  host.intercept = undefined
  host.requests = []
  // Two taps at once must give one save. No upload is among the requests, because the remaining
  // photo was uploaded in the failed round before.
  await Promise.all([save(), save()])
  expect(sentPaths()).toEqual(['addUserInfoData', 'addCheckFileData'])
  // The owner is someone other than the signed-in user, which accounts for the upType of 5. Her id
  // came in as text and is sent as a number.
  expect(host.requests[1].data).toEqual({ ...meal, userId: MOTHER, dataType: 8, upType: 5, createTime: expect.any(String), mealList: [{ imageUrl: expect.stringContaining('uploaded') }] })
  expect(host.events.map(({ name }) => name)).toEqual(['refresMealList', 'refresh-integral', 'refresh-integral-mine'])
  await vi.waitFor(() => expect(host.navigations).toHaveLength(1))
})

it('changes a record by what is new and what was taken out', async () => {
  // The upper-case ending still counts as a document, and the item without an address is shown
  // nowhere.
  const record = { id: 36, userId: FATHER, upType: 2, ...meal, mealList: [{ id: 1, imageUrl: '/a.png' }, { id: 2, imageUrl: '/menu.DOCX', name: '菜单' }, { id: 3, imageUrl: '/b.png' }, { id: 4, imageUrl: null }] }
  host.intercept = ({ url }) => url.includes('Upload') ? undefined : envelope({})
  const { attachments, save } = open('editDiet', { bean: JSON.stringify(record) })
  expect([attachments.photos, attachments.files.map(({ name }) => name)]).toEqual([['/a.png', '/b.png'], ['菜单']])

  // The second file is passed over because a document named "菜单" is already there. The first has
  // 1536 bytes, which is shown as 1.5 KB.
  attachments.addFiles([{ url: '/new.pdf', name: '食谱', size: 1536 }, { url: '/menu2.pdf', name: '菜单', size: 1 }])
  attachments.addPhotos(['/tmp/c.png'])
  // New photos stand first, so index 0 is the added one and index 1 is "/a.png", the stored photo
  // with id 1.
  attachments.removePhoto(1)
  await save()
  // The deletion comes last, after the record has been saved.
  expect(sentPaths()).toEqual(['UploadFileMultiple', 'addUserInfoData', 'editCheckFileData', 'addUserInfoData', 'deleteFiles'])
  // The list holds new items alone, since stored ones stay until they are deleted by id. The
  // upType of 2 is the record's own.
  expect(host.requests[2].data).toEqual({
    ...record,
    dataType: 8,
    mealList: [{ imageUrl: expect.stringContaining('uploaded') }, { imageUrl: '/new.pdf', name: '食谱', remark: '1.5 KB', isUpload: true, isLocal: true }],
  })
  expect(host.requests[4].url).toMatch(/ids=1$/)
})

it('holds nine photos, and says so in the words of each form', async () => {
  const { attachments } = open('editDiet')
  attachments.addPhotos(Array.from({ length: 9 }, (_, index) => `/tmp/${index}.png`))
  attachments.addPhotos(['/tmp/more.png'])
  await attachments.pick()
  // With no room left the chooser isn't even opened, and the two ways of adding have different
  // messages.
  expect([attachments.photos.length, host.imageChoosers, toastTexts()]).toEqual([9, [], ['最多上传9张图片', '最多选择9张图片']])
})

it.each<[DietRoute, object]>([
  ['editDiet', meal],
  ['addDietRecrod', { eatType: 6, eatTime: '2026-06-16 19:30', mealExplain: '燕麦' }],
])('%s reads the record it is given', (route, record) => {
  // The names and the time without seconds of the second record must end up as the same fields as
  // the first.
  expect(open(route, { bean: JSON.stringify({ id: 36, ...record }) }).fields).toEqual(meal)
})
