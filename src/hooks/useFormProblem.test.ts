/*
 * Checks which label a problem text is matched to, by the longest run of characters they share.
 */
import { expect, it } from 'vitest'
import { placeMeant } from './useFormProblem'

it.each([
  ['请输入电话', ['姓名', '联系电话'], '联系电话'],
  ['请输入手机号码', ['姓名', '关系', '手机号', '身份证号'], '手机号'],
  ['请选择地区', ['详细地址', '所在地区'], '所在地区'],
  ['高密度数值不超过5.0mmol/L', ['高密度脂蛋白(HDL-C)', '低密度脂蛋白(LDL-C)'], '高密度脂蛋白(HDL-C)'],
  ['请输入紧急联系人姓名', ['姓名', '联系电话', '紧急联系人'], '紧急联系人'],
  ['请选择提醒时间', ['检查时间', '提醒时间'], '提醒时间'],
  ['第3题至少选择一个选项', ['第1题 您多久运动一次', '第13题 您最常做哪种运动', '第3题 您抽烟吗'], '第3题 您抽烟吗'],
  ['请完成所有调查选项', ['姓名', ''], undefined],
])('"%s" is about one of %j', (problem, names, place) => {
  // A result of -1 reads past the array and gives undefined, as the last row expects.
  expect(names[placeMeant(names, problem)]).toBe(place)
})
