/*
 * Gives log texts for X3 frames: the header reader extracts group and id, and the table turns them
 * into a description. Nothing here affects what is sent.
 */
import { readX3Header } from './frame'

/** For the log, by group and id. The watch knows many more ids, which the app neither sends nor reads. */
export const x3CommandDescriptions: Record<string, Record<string, string> | undefined> = {
  0: { 0: 'ACK 包', 1: '电量查询' },
  2: {
    1: '时间设置',
    16: '用户profile设置',
    33: '久坐提醒设置',
    38: '久坐提醒请求命令',
    39: '久坐提醒返回命令',
    81: '设备设备信息请求命令',
    82: '设备设备信息返回命令',
    117: '心率过高设置命令',
    118: '心率过高请求命令',
    119: '心率过高返回命令',
    125: '吃药提醒设置',
    126: '获取吃药提醒列表请求',
    127: '吃药提醒列表返回',
  },
  3: {
    1: '用户绑定请求命令',
    2: '用户绑定返回命令',
    3: '用户登录请求命令',
    4: '用户登录返回命令',
    5: '用户解除绑定',
    6: '用户绑定返回芯片类型',
    7: '用户确认是否绑定APP',
    8: '用户确认是否绑定APP返回命令',
  },
  4: {},
  5: {
    1: '请求数据',
    2: '运动数据返回',
    3: '睡眠数据返回',
    7: '历史数据同步开始',
    8: '历史数据同步结束',
    11: '当天数据校准请求',
    19: '血压数据返回',
    28: '手机App数据同步成功通知',
    41: '心率+温度数据批量返回',
    44: '血氧HISTORY数据返回',
    54: '心电数据采集',
    56: '心电数据采集状态返回',
  },
  6: {},
  7: {},
  8: { 4: '体温过高提醒' },
  88: {},
}

/**
 * The empty groups in the table matter: an id in group 88 gives the text for an unknown data type,
 * while group 9, which isn't listed, gives the one for an unknown instruction.
 */
export function describeX3Command(instruction: string) {
  const { command, dataType } = readX3Header(instruction)
  const group = x3CommandDescriptions[command]
  return group ? group[dataType] ?? '未知数据类型' : '未知指令'
}
