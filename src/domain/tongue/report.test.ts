import type { TongueOrder } from './order'
import { expect, it } from 'vitest'
import { organRisk, solarTermRisk } from './analysis'
import { compareTongueReports } from './comparison'
import { acupointBlocks, drugBlockForm, recipeText } from './plan'

const order: TongueOrder = { id: 7, orderNo: 'T7', status: 5, imageUrl: 'top.png', backImageUrl: 'under.png' }

it('names only the organs that the radar draws', () => {
  const organs = (...names: string[]) => organRisk({ syndromesElement: { locationList: names.map(name => ({ name })) } })
  expect(organs('肝', '胃', '肾')).toEqual({ values: [0, 1, 0, 0, 1, 0], hint: '提示 :肝、肾欠佳' })
  expect(organs('胃')).toEqual({ values: [0, 0, 0, 0, 0, 0], hint: '' })
})

it.each([['大寒', '大寒'], ['夏至', '小寒'], [undefined, '小寒']])('in %s the report speaks of %s', (solartermsName, stated) => {
  const illProbabilities = ['小寒', '大寒'].map(name => ({ name, probability: '62.5', level: '中', tip: `${name}保暖` }))
  const { current, hint, probabilities } = solarTermRisk({ ...order, solartermsName, tongueResultJson: { illProbability: { explanation: '怕冷', illProbabilities } } })
  expect([current?.name, hint, probabilities]).toEqual([stated, `提示：${stated}保暖\n说明：怕冷`, [62.5, 62.5]])
})

it('draws no risk of 0 for a solar term without one', () => {
  const illProbabilities = [null, '', 0].map(probability => ({ name: '小寒', probability, level: '', tip: '' }))
  expect(solarTermRisk({ ...order, tongueResultJson: { illProbability: { illProbabilities } } }).probabilities).toEqual([Number.NaN, Number.NaN, 0])
})

it.each([
  [[], 'paragraph'],
  [undefined, 'pictures'],
  [[{ photo: 'a.png', name: '黄芪' }, { photo: 'b.png', name: '红枣', desc: '每天三颗' }], 'pictures'],
  [[{ photo: 'a.png', name: '黄芪', desc: '煮水' }, { photo: 'b.png', name: '红枣' }], 'described'],
])('medicines %j are shown as: %s', (items, form) => {
  expect(drugBlockForm({ message: '药食同源', items })).toBe(form)
})

it('gathers the acupoints where the first of them stood', () => {
  const [first, second] = [{ photo: 'a.png', bottom: '内关' }, { bottom: '太冲' }]
  expect(acupointBlocks([{ photo: '', message: '早晚<br>各一次' }, first, { photo: '', message: '喝温水' }, second])).toEqual([
    { text: '早晚 各一次', points: [] },
    { text: '', points: [first, second] },
    { text: '喝温水', points: [] },
  ])
})

it('leaves no gap in a recipe without steps', () => {
  const recipe = { img: '', name: '红枣茶', herbs: '枸杞', food: '红枣', efficacy: '补气', reference: '本草' }
  expect(recipeText({ ...recipe, cookMethods: [] })).toBe('【药材】枸杞\n【食材】红枣\n【烹饪方法】\n【功效】补气\n【引自】本草')
  expect(recipeText({ ...recipe, cookMethods: ['洗净', '煮开'] })).toContain('【烹饪方法】洗净 \n煮开 \n\n【功效】')
})

it('marks the texts that differ between two reports, but no pictures', () => {
  const first = { ...order, tongueResultJson: { illProbability: { scope: 45 }, constitutionNames: '气虚质', colorOfMossNames: '白苔' } }
  const second = { ...order, imageUrl: 'other.png', tongueResultJson: { illProbability: { scope: '60' }, constitutionNames: '气虚质' } }
  const marked = (other?: TongueOrder) => compareTongueReports(first, other).flatMap(({ rows }) => rows).filter(row => row.isDifferent).map(({ title, cells }) => [title, ...cells.map(cell => cell.text)])
  expect(marked(second)).toEqual([['风险评分', '45分', '60分'], ['苔色', '白苔', '']])
  expect(marked({ ...first, backImageUrl: 'other.png' })).toEqual([])
  expect(marked()).toEqual([])
})
