import type { PageLines } from '~tests/pages'

const history = { medicIds: '147,153', tumour: '肿瘤甲状腺癌', diseaseList: [{ name: '胆囊切除术', time: '2015-09-14', type: 1 }] }

export default {
  'package-health/pages/medical-history/index': { query: { params: { ...history, isSave: true, formType: 1 } } },
  'setting/pages/medicalHistory/medicalHistory': { query: history },
  'package-mine/pages/protocol/index': { query: { type: 15, title: '隐私政策', appType: 'app' } },
} satisfies PageLines
