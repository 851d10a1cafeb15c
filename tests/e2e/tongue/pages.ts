import type { PageLines } from '~tests/pages'

const person = { userName: '陈建国', age: 68, sex: 1, orderNo: 'KVTONGUE100112' }

export default {
  'health/pages/tongueDetailInfo/tongueDetailInfo': { query: { orderNo: 'KVTONGUE100112', active: 'report' }, moreQueries: [{ orderNo: 'KVTONGUE100112' }, { orderNo: 'KVTONGUE100111', active: 'inquiry' }] },
  'health/pages/editTongueBaseDetailInfo/editTongueBaseDetailInfo': { query: { orderNo: 'KVTONGUE100112' } },
  'health/pages/takePhotos/takeAppPhotos': { query: { ...person, isFirst: 0 }, moreQueries: [{ ...person, isFirst: 0, shootingDirection: 2, isEdit: true }] },
  'health/pages/takePhotos/takePhotos': { query: { ...person, isFirst: 0 } },
  'health/pages/chooseTongeImage/chooseTongeImage': { query: { ...person, upImg: '/mobile/static/camera/tongue_top_2.png', downImg: '/mobile/static/camera/tongue_under_2.png' } },
} satisfies PageLines
