/*
 * Checks the views made of archive records, both stored and pushed ones. The tables go through the
 * kinds by `dataType` and look at the lines where a field is missing, zero or out of range; the
 * other cases cover the sorting of attachments, the abnormal code and the dates.
 */
import { expect, it, vi } from 'vitest'
import { pushedRecordView, toRecordView } from './checkFileRecord'

// Only a midnight time is cut, and the space before it stays, as in the first row. Meal 5 is the
// fifth name, and 7 has none. A weight of 0 is a value, not a gap. The unlisted uploader 6 gets
// the badge of a device.
it.each([
  [{ dataType: 6, time: '2026-03-02 00:00:00' }, { titleDesc: '无', timeDesc: '体检时间：2026-03-02 ', orginDesc: '体检机构：--', uplodTimeDesc: '上传时间：无' }],
  [{ dataType: 7, medicineName: '氨氯地平', remark: null }, { uplodTimeDesc: '药品名称：氨氯地平', useStartTime: '开始时间：--', remarkDesc: '备注：--' }],
  [{ dataType: 9, startTime: '2026-01-05 00:00:00', upType: 8 }, { timeDesc: '住院时间：2026-01-05至无', orginDesc: '住院医院：无', dateTypeStr: '管家分配' }],
  [{ dataType: 14, name: '头晕', reminderDate: '2026-04-01' }, { orginDesc: '就诊原因：头晕', showTarget: false, reminderDateDesc: '提醒时间：2026-04-01' }],
  [{ dataType: 16, orgName: '社区医院' }, { orginDesc: '开方机构：社区医院', showUploadTime: false }],
  [{ dataType: 9, startTime: '2026-1-5' }, { timeDesc: '住院时间：2026-01-05至无' }],
  [{ dataType: 8, time: '2026-06-16 12:30:00', mealType: 5, createTime: '2026-06-16 13:00:00' }, { titleDesc: '上传时间：2026-06-16 13:00:00', timeDesc: '用餐时间：2026-06-16 12:30', timeDescother: '午餐加餐' }],
  [{ dataType: 8, mealType: 7 }, { timeDesc: '用餐时间：--', timeDescother: '' }],
  [{ dataType: 17, weight: 0, bf: null }, { orginDesc: '体重：0Kg', whfStr: '体脂肪：--', allImgs: [] }],
  [{ dataType: 99, upType: 6 }, { titleDesc: '', reminderDateDesc: '提醒时间：未开启', dateTypeStr: '物联网上传', allImgs: [], pdf: '' }],
])('shows %j without a gap for what is missing', (record, lines) => {
  expect(toRecordView(record)).toMatchObject(lines)
})

it('parts documents from pictures, in the list of the record’s own kind', () => {
  // Five pictures, so that the preview has to stop at four; the endings in capitals must be
  // recognised too. Entries without an address vanish, and `visitList` is ignored because kind 15
  // reads `checkList`.
  const [pictures, documents] = [['1.png', '2.webp', '3.JPG', '4.jpg', '5.svg'], ['report.PDF', 'list.xlsx', 'letter.doc']].map(list => list.map(imageUrl => ({ imageUrl })))
  expect(toRecordView({ dataType: 15, checkList: [...documents, { imageUrl: null }, ...pictures, {}], visitList: [{ imageUrl: 'other.pdf' }] }))
    .toMatchObject({ files: documents, pdf: documents[0], allImgs: pictures, imgs: pictures.slice(0, 4) })
})

// The code may come as a number or as text, and null must not pass for 0.
it.each([
  [0, '否', 'container-txt-7c-30', '指标异常: 否'],
  ['0', '否', 'container-txt-7c-30', '指标异常: 否'],
  [1, '是', 'container-txt-f66-30-bold', '指标异常: 是'],
  ['1', '是', 'container-txt-f66-30-bold', '指标异常: 是'],
  [null, '--', 'container-txt-7c-30', '指标异常: --'],
])('reads the abnormal code %j of a pushed check', (code, targetValue, targetValueColor, label) => {
  expect(pushedRecordView({ dataType: 15, guidanceAbnormal: code })).toMatchObject({ targetValue, targetValueColor, guidanceAbnormal: label })
})

it('dates a pushed record by its upload, or else today', () => {
  // Fixes "today" for the record without dates; at this hour it is the same day in UTC and in
  // China.
  vi.setSystemTime('2026-05-20T10:00:00+08:00')
  expect(pushedRecordView({ dataType: 15, time: '', uploadTime: '2026-03-02 08:15:00' })).toMatchObject({ titleDesc: '检查时间：2026-03-02', uplodTimeDesc: '上传时间：2026-03-02' })
  expect(pushedRecordView({})).toMatchObject({ time: '2026-05-20', createTime: '2026-05-20' })
})
