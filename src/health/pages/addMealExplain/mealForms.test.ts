import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { RecordSource } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { followCalendar } from '@/utils/DateUtils'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { attachDialog } from '~tests/unit/dialog'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePhotoMeal } from '../addMealPhotoClockin/usePhotoMeal'
import { useNutrientForm } from '../addNutrientsClockin/useNutrientForm'
import { useDiet } from '../healthClockIn/components/diet/useDiet'
import { useMealCamera } from '../takeCustomPhotos/useMealCamera'
import { useFoodMeal } from './useFoodMeal'

const DAY = '2020-03-02'
const sent = (path: string) => host.requests.filter(({ url }) => url.endsWith(path)).map(({ data }) => data)
const routes = () => host.navigations.map(navigation => navigation.replace(/\/.*\/|\?.*/g, ''))

async function openDiet(userId: number, day?: string) {
  const { state } = mountPage(() => useDiet({ userId, dataType: RecordType.Diet }))
  if (day)
    state.calendar.pick(day)
  await vi.waitUntil(() => state.records.status === 'loaded')
  return state
}

beforeEach(() => {
  vi.setSystemTime(new Date(2026, 5, 17, 15))
  signInAs(FATHER)
})

it('asks for what is missing in the order of each form', async () => {
  const photoForm = mountPage(usePhotoMeal, { bean: '{broken' }).state.form
  await mountPage(useFoodMeal, { mealType: '5', list: '{}' }).state.form.save()
  for (const changes of [{}, { mealType: 7 }, { score: 3 }]) {
    photoForm.change(changes)
    await photoForm.save()
  }
  expect([toastTexts(), host.requests]).toEqual([['请添加食物', '请选择餐次', '请选择饮食健康评价', '请至少上传一张食物图片'], []])
})

it('files a member\'s past meal once, and closes the picker too', async () => {
  const [hers, his] = [await openDiet(MOTHER, DAY), await openDiet(FATHER, DAY)]
  host.pages = [{ route: 'clockIn' }, { route: 'picker' }, { route: 'form' }]
  const { form } = mountPage(useFoodMeal, { userId: `${MOTHER}`, mealType: '2', time: `${DAY} 12:00:00`, list: '[{"foodId":100,"quantity":2}]' }).state
  form.change({ score: 4 })
  await Promise.all([form.save(), form.save()])
  await form.save()

  await vi.waitUntil(() => routes().length === 2)
  expect(routes()).toEqual(['navigateBack 2', 'navigateTo submitSuccess'])
  expect(sent('addHealthFood')).toMatchObject([{ upType: RecordSource.Family }])
  expect([hers.recorded.value, hers.meals.value, his.meals.value]).toMatchObject([['lunch'], [{ list: [{ totalKcal: 464 }] }], []])
})

it('keeps the photos through a failed upload and a failed save', async () => {
  const bean = JSON.stringify((await openDiet(FATHER)).meals.value.map(record => ({ ...record, imageList: ['/a.png', '/b.png'] }))[0])
  const { form, photos, addPhotos, removePhoto } = mountPage(usePhotoMeal, { userId: `${FATHER}`, bean }).state
  removePhoto(0)
  await addPhotos()
  for (const failing of ['UploadFileMultiple', 'updateFoodTakePhoto']) {
    host.intercept = ({ url }) => url.endsWith(failing) ? envelope({ code: 500, msg: '忙' }) : undefined
    await form.save()
  }
  expect([photos.value.length, host.events, toastTexts()]).toEqual([2, [], ['忙', '忙', '忙']])

  host.intercept = undefined
  await form.save()
  expect(sent('updateFoodTakePhoto')[1].imageList).toEqual(['/b.png', expect.stringContaining('uploaded')])
  expect(host.events.map(({ name }) => name)).toEqual(['addDataRefresh-home', 'addDataRefresh-diet'])
})

it('deletes a meal of the past only when the user agrees, and shows none under a day that failed', async () => {
  const diet = await openDiet(FATHER)
  const breakfast = diet.meals.value.at(-1)!
  const { form, dialog } = mountPage(() => {
    const page = useFoodMeal()
    return { form: page.form, dialog: attachDialog(page.dialog) }
  }, { bean: JSON.stringify(breakfast) }).state

  await Promise.all([form.remove(), dialog.tap('取消')])
  expect(sent('deleteFood')).toEqual([])
  await Promise.all([form.remove(), dialog.tap('确定')])
  await vi.waitFor(() => expect([diet.recorded.value, diet.meals.value.length]).toEqual([['lunch'], 1]))

  host.intercept = () => envelope({ code: 500 })
  diet.calendar.pick(DAY)
  await vi.waitFor(() => expect([diet.records.status, diet.recorded.value, diet.meals.value]).toEqual(['failed', [], []]))
})

it('files this morning\'s breakfast under this morning, though the camera and the forms were opened yesterday', async () => {
  const camera = mountPage(() => useMealCamera({ isLive: false }), { userId: `${FATHER}`, date: '2026-06-17' }).state
  const photoForm = mountPage(usePhotoMeal, { date: '2026-06-17', tempFiles: '[{"tempFilePath":"/tmp/a.png"}]' }).state.form
  const foodForm = mountPage(useFoodMeal, { time: '2026-06-17 15:00:00', list: '[{"foodId":100,"quantity":2}]' }).state.form
  const nutrients = mountPage(useNutrientForm).state
  vi.setSystemTime(new Date(2026, 5, 18, 7))
  followCalendar()
  await nextTick()

  host.chosenImages = ['/tmp/b.png']
  await camera.pickFromAlbum()
  expect(host.navigations[0]).toContain('date=2026-06-18')
  for (const form of [photoForm, foodForm]) {
    form.change({ mealType: 1, score: 4 })
    await form.save()
  }
  nutrients.remark.value = '钙片'
  await nutrients.save()
  expect([...sent('addHealthFood'), ...sent('healthData/add')].map(({ time }) => time)).toEqual(Array.from({ length: 3 }, () => '2026-06-18 07:00:00'))
})
