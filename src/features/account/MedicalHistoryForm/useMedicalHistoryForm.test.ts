import type { MedicalHistory, MedicalHistoryParams } from '@/domain/account/medicalHistory'
import { expect, it, vi } from 'vitest'
import { historySummaryOf } from '@/domain/account/medicalHistory'
import { FATHER, personById, profileOf } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useMedicalHistoryForm } from './useMedicalHistoryForm'

async function openForm(variant: 'profile' | 'archive', params: MedicalHistoryParams) {
  signInAs(FATHER)
  host.pages = [{ route: 'opener' }, { route: 'form' }]
  const handedBack: MedicalHistory[] = []
  const { state } = mountPage(() => useMedicalHistoryForm({ isSave: true, ...params }, variant, history => handedBack.push(history)))
  await vi.waitUntil(() => state.status.value !== 'loading')
  const tap = (...names: string[]) => names.forEach(name => state.tick(state.illnesses.value.find(({ dictName }) => dictName === name)!))
  const ticked = () => state.illnesses.value.filter(({ isChecked }) => isChecked).map(({ dictName }) => dictName)
  return { ...state, tap, ticked, handedBack }
}

it('saves once, with the names behind their prefixes and without unknown ids', async () => {
  const form = await openForm('profile', { formType: 1, medicIds: '157,999,147', other: '其他其他型肝炎', tumour: '肺癌', diseaseList: [{ name: '骨折', time: '2020-01-02', type: '2' }] })
  form.tap('肿瘤')
  await Promise.all([form.save(), form.save()])
  await form.save()

  expect(personById(FATHER)).toMatchObject({ historyId: '147,153,157', tumour: '肿瘤肺癌', other: '其他其他型肝炎' })
  expect(historySummaryOf(profileOf(personById(FATHER)))).toBe('高血压,肿瘤肺癌,其他其他型肝炎,骨折')
  expect([toastTexts(), host.events.map(({ name }) => name), form.handedBack]).toEqual([['保存成功'], ['updateInfo-healthRecord'], []])
  await vi.waitFor(() => expect(host.navigations).toEqual(['navigateBack 1']))
})

it('lets "无" exclude the illnesses in the profile\'s form only', async () => {
  const form = await openForm('profile', { medicIds: '147,153', tumour: '肿瘤肺癌' })
  form.tap('无', '无')
  expect([form.ticked(), form.names[153]]).toEqual([['无'], ''])
  form.tap('糖尿病')
  expect(form.ticked()).toEqual(['糖尿病'])

  const archive = await openForm('archive', { medicIds: '147' })
  archive.tap('无')
  expect(archive.ticked()).toEqual(['无', '高血压'])
})

it('asks for whole rows in the profile\'s form, and drops them with "无"', async () => {
  const form = await openForm('profile', { diseaseList: [{ name: '阑尾切除', time: '请选择时间', type: 1 }] })
  const [operations, injuries] = form.sections
  form.addRow(injuries)
  for (const section of [operations, injuries]) {
    await form.save()
    form.answer(section, '0')
    form.answer(section, '1')
  }
  await form.save()
  expect(toastTexts()).toEqual(['手术名称或者时间必填', '外伤名称或者时间必填', '请选择病史'])
})

it('hands the archive\'s rows back as they stand, but never with the placeholder as a date', async () => {
  const form = await openForm('archive', { medicIds: '157', other: '肝炎', tumour: '肿瘤肺癌', userId: '1002', diseaseList: [{ name: '骨折', time: '请选择时间', type: 2 }] })
  form.addRow(form.sections[0])
  await form.save()
  expect(form.handedBack).toMatchObject([{ historyId: '157', historyMedic: '其他', other: '其他', tumour: '', diseaseList: [{ name: '', time: '', type: 1, userId: '1002' }, { name: '骨折', time: '' }] }])
  expect(host.requests).toHaveLength(1)
})

it('changes nothing when it is read-only', async () => {
  const form = await openForm('archive', { isSave: false, medicIds: '147', diseaseList: [{ name: '骨折', time: '', type: 2 }] })
  form.tap('高血压', '糖尿病')
  form.answer(form.sections[1], '0')
  expect([form.ticked(), form.sections.map(({ answer }) => answer)]).toEqual([['高血压'], ['0', '1']])
})

it.each([{ code: 500 }, { data: null }, { data: { list: [] } }])('saves nothing until the dictionary has come: %j', async (answer) => {
  host.intercept = () => envelope(answer)
  const form = await openForm('archive', { formType: 1, medicIds: '148', diseaseList: [{ name: '骨折', time: '', type: 2 }] })
  await form.save()
  expect([form.status.value, host.requests.length]).toEqual(['failed', 1])

  host.intercept = undefined
  await form.load()
  await form.save()
  expect(personById(FATHER).historyId).toBe('148')
})
