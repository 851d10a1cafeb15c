/*
 * Supplies the queries with which the health archive's pages are opened. Where a page takes a
 * whole object, it is built here, partly by the app's own `toRecordView`, so it has the shape that
 * the app hands over.
 */
import type { PageLines } from '~tests/pages'
import { toRecordView } from '@/domain/archive/checkFileRecord'
import { picture } from '~demo/server/pictures/address'

/**
 * The second file has only an address, without name or remark.
 */
const files = [{ imageUrl: '/mobile/papers/summary.pdf', name: '体检总结.pdf', remark: '1.2KB' }, { imageUrl: picture('cover', 'pill') }]

const record = { id: 1003, name: '陈晓雯', sex: '2', birthday: '1987-02-17', birthdayType: 2, height: 164, weight: 55.6, province: '浙江省', city: '杭州市' }

/**
 * Each listed data type becomes a query of its own: 6 gives `{ dataType: 6, userId: 1001 }`. The
 * bean `{` is JSON that cannot be parsed.
 */
export default {
  'package-health-self/pages/healthBaseInfo/healthBaseInfo': { query: { userId: 1003, userInfo: record } },
  'package-health-self/pages/healthProgramDetail/healthProgramDetail': { query: { id: 1 } },
  'setting/pages/medicalExaminationList/medicalExaminationList': {
    query: { dataType: 15, userId: 1001 },
    moreQueries: [6, 7, 9, 14, 16].map(dataType => ({ dataType, userId: 1001 })),
  },
  'setting/pages/recordsDetail/recordsDetail': {
    query: { dataType: 15, bean: toRecordView({ dataType: 15, upType: 1, time: '2026-06-15 00:00:00', createTime: '2026-06-16 08:30:00', name: '血脂四项', orgName: '社区医院', guidanceAbnormal: 1, checkList: files }) },
    moreQueries: [{ dataType: 15, bean: '{' }],
  },
  'setting/pages/bodyData/bodyData': { query: { userId: 1001 } },
  'setting/pages/exerciseProgram/exerciseProgram': { query: { userId: 1001 } },
} satisfies PageLines
