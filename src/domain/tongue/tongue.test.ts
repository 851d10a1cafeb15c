import { expect, it } from 'vitest'
import { awaitedStep, hasTongueOrderFailed, tongueOrderLabel, tongueOrderPage } from './order'
import { isHighRisk, riskScore, tongueColourTexts } from './result'

const order = { id: 7, orderNo: 'T7', payTime: '2026-06-01 08:00', uploadTime: '2026-06-02 07:00' }

it.each([
  [0, '未支付', 'tongueDetailInfo', undefined],
  [1, '上传', 'editTongueBaseDetailInfo', undefined],
  [2, '审核失败', 'tongueDetailInfo', undefined],
  [3, '去问诊', 'tongueDetailInfo', 'inquiry'],
  [4, '预判中', 'tongueDetailInfo', 'report'],
  [5, '查看报告', 'tongueDetailInfo', 'report'],
  [6, '失败', 'tongueDetailInfo', undefined],
  [7, '识别中', 'tongueDetailInfo', undefined],
  [42, '识别中', 'tongueDetailInfo', undefined],
])('an order of status %d reads %s and goes on at %s', (status, text, page, active) => {
  const { path, query } = tongueOrderPage({ ...order, status })
  expect([tongueOrderLabel({ ...order, status }).text, path.split('/').pop(), query.active, query.orderNo]).toEqual([text, page, active, 'T7'])
})

it('dates an order by its photos once there are some', () => {
  expect([1, 5].map(status => tongueOrderLabel({ ...order, status }).time)).toEqual(['购买时间：2026-06-01 08:00', '2026-06-02 07:00'])
})

it.each([
  [{ status: 4 }, 'inquiry'],
  [{ status: 3, inquiryQuestion: '', inquiryAnswer: null }, 'inquiry'],
  [{ status: 3, inquiryQuestion: '[{}]', inquiryAnswer: '' }, undefined],
  [{ status: 3, inquiryQuestion: '[{}]', inquiryAnswer: '[{}]' }, 'report'],
  [{ status: 7 }, 'report'],
  [{ status: 5, inquiryQuestion: '[{}]', inquiryAnswer: '[{}]' }, undefined],
])('with %o the user waits for: %s', (state, step) => {
  expect(awaitedStep(state)).toBe(step)
  expect(hasTongueOrderFailed(state)).toBe(false)
})

it.each([[50, 50, true], ['49.9', 49.9, false], ['', 0, false], [undefined, 0, false]])('reads the risk %j as %d', (scope, score, isHigh) => {
  const result = { illProbability: { scope } }
  expect([riskScore(result), isHighRisk(result)]).toEqual([score, isHigh])
})

it.each([
  ['【描述】舌色淡红</br>【病理】气血调和</br>多余', ' 舌色淡红', ' 气血调和'],
  ['舌色淡红', '舌色淡红', ''],
  [null, '', ''],
])('splits the colour\'s text %j', (colorOfTongueDescribe, description, pathology) => {
  expect(tongueColourTexts({ colorOfTongueDescribe })).toEqual({ description, pathology })
})
