/*
 * Blanks and restores fields of one sample person to see which text `personProblem` picks, then
 * builds records from the same person to see how `kinTabs` orders and words them.
 */
import { expect, it } from 'vitest'
import { emptyPerson, kinTabs, personProblem } from './kin'

/**
 * The number has 17 characters, so that one more makes it whole. A name of one space passes, as
 * only an empty text counts as left out, and the province alone is enough for a region.
 */
const whole = { realName: ' ', relation: '子女', phone: '1', idCard: '33010620140605001', province: '浙江省', city: '', district: '', area: '文三路' }

it('names the first empty field of those that a form has', () => {
  const fields = ['area', 'province', 'idCard', 'phone', 'relation', 'realName'] as const
  // The blanks add up from round to round. `fields` runs from the last check to the first, so the
  // field blanked last is the one reported, though the others are still empty.
  let person = whole
  expect(fields.map((field) => {
    person = { ...person, [field]: '' }
    return personProblem(person)
  })).toEqual(['请输入详细地址', '请选择地区', '请输入身份证号', '请输入手机号码', '请选择关系', '请输入姓名'])
  expect([personProblem(whole), personProblem(emptyPerson())]).toEqual(['', '请输入姓名'])
  expect(personProblem({ ...whole, area: undefined, relation: undefined })).toBe('')
})

it('wants a whole number only where a form says so', () => {
  expect(personProblem(whole, { shortIdCard: '请输入正确的18位身份证号' })).toBe('请输入正确的18位身份证号')
  expect(personProblem({ ...whole, idCard: `${whole.idCard}X` }, { shortIdCard: '请输入正确的18位身份证号' })).toBe('')
})

it('puts the user before his kin, and cuts long names', () => {
  const record = (id: number, relation: string, realName: string) => ({ ...whole, id, relation, realName, age: 40, sex: 1, status: 0, hasEquity: 0 })
  const relatives = [record(7, '子女', '欧阳晓雯'), record(8, '父母', '欧阳·陈建国')]
  const shown = (records: typeof relatives) => kinTabs(records, '陈建华').map(({ id, realName, realNameStr }) => `${id} ${realName} ${realNameStr}`)
  // The user's record is handed over last and still comes first, with 本人 in place of his name.
  // Four characters fit a tab; the name of six is cut to four and dots.
  expect(shown([...relatives, record(9, '本人', '陈建华')])).toEqual(['9 本人 陈建华', '7 欧阳晓雯 欧阳晓雯', '8 欧阳·陈... 欧阳·陈建国'])
  expect(shown([])).toEqual(['0 本人 陈建华'])
})
