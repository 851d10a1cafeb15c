/*
 * Takes in a scanned body measurement for the calling user, refusing it without a scan and device
 * id or with another user code, and puts it at the front of a shared table, assuming a weight of
 * 60 where the user has none.
 */
import type { Routes } from '../endpoint'
import dayjs from 'dayjs'
import { refuse } from '../endpoint'
import { table } from '../state'

/** What the body-composition analyser has measured, and whom, newest first. */
export const analyses = table<{ userCode: string, time: number, weight: number, height: number, age: number, isMan: boolean }>()

export const analyser: Routes = {
  'POST vis/userBind': ({ user, params }) => {
    if (!params.scanId || !params.deviceId || params.thirdUid !== user.userCode)
      refuse('测量记录不存在，请重新扫码')
    analyses.unshift({
      userCode: user.userCode,
      time: Date.now(),
      weight: user.weight ?? 60,
      height: Number(params.height),
      age: dayjs().diff(params.birthday, 'year'),
      isMan: params.sex === '1',
    })
  },
}
