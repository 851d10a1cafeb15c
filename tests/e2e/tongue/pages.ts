import type { PageLines } from '~tests/pages'
import { tongueReport } from '~demo/server/tongue/report'

const finished = { id: 1, orderNo: 'KVTONGUE100101', status: 5, realName: '陈建国', ...tongueReport('KVTONGUE100101', '2026-06-01 08:00:00') }

const person = { userName: '陈建国', age: 68, sex: 1, orderNo: 'KVTONGUE100112' }

export default {
  'health/pages/tongueDetailInfo/tongueDetailInfo': { query: { orderNo: 'KVTONGUE100112', active: 'report' }, moreQueries: [{ orderNo: 'KVTONGUE100112' }, { orderNo: 'KVTONGUE100111', active: 'inquiry' }] },
  'health/pages/editTongueBaseDetailInfo/editTongueBaseDetailInfo': { query: { orderNo: 'KVTONGUE100112' } },
  'health/pages/takePhotos/takeAppPhotos': { query: { ...person, isFirst: 0 }, moreQueries: [{ ...person, isFirst: 0, shootingDirection: 2, isEdit: true }] },
  'health/pages/takePhotos/takePhotos': { query: { ...person, isFirst: 0 } },
  'health/pages/chooseTongeImage/chooseTongeImage': { query: { ...person, upImg: '/mobile/static/camera/tongue_top_2.png', downImg: '/mobile/static/camera/tongue_under_2.png' } },
  'health/pages/tongueDiagnosisComparison/tongueDiagnosisComparisonPage': { query: { data: finished } },
} satisfies PageLines
