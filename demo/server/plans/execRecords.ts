import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { ExecAttachment, ExecRecord } from '@/domain/archive/execRecord'
import { paperPath } from '../archive/papers'
import { FATHER } from '../data/cast'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { picture } from '../pictures/address'
import { table } from '../state'

interface StoredExecRecord extends ExecRecord {
  id: number
  userId: number
}

/** Beyond those of the archive, which are deleted through the same path. */
const FIRST_ATTACHMENT_ID = 700_000

let lastAttachmentId: number
const withId = ({ url, name, remark }: ExecAttachment) => ({ id: ++lastAttachmentId, url: url || refuse('附件缺少地址'), name, remark })

export const execRecords = table<StoredExecRecord>(() => {
  lastAttachmentId = FIRST_ATTACHMENT_ID
  const imgList = [{ url: picture('cover', 'green-salad') }, { url: paperPath('summary', 'pdf'), name: '体检总结.pdf', remark: '1.2 KB' }].map(withId)
  return [{ id: 1, userId: FATHER, dietId: 1, mealTime: '2026-06-15 12:10:00', mealExplain: '杂粮饭半碗，清蒸鲈鱼', sleepExec: '十点半上床，夜里醒了一次', sportExec: '晚饭后快走三十分钟', imgList }]
})

const fieldsOf = ({ mealTime = '', mealExplain = '', sleepExec = '', sportExec = '' }: Partial<ExecRecord>) => ({ mealTime, mealExplain, sleepExec, sportExec })

export function removalOfExecAttachment(user: Person, id: unknown) {
  const owner = execRecords.find(({ imgList }) => imgList.some(file => file.id === Number(id)))
  if (!owner)
    return
  personShown(user, owner.userId)
  return () => void (owner.imgList = owner.imgList.filter(file => file.id !== Number(id)))
}

export const execRecordRoutes: Routes = {
  'POST customer/execRecord/add': ({ user, params }) => {
    execRecords.push({ id: execRecords.length + 1, userId: user.id, dietId: params.dietId, ...fieldsOf(params), imgList: (params.imgList ?? []).map(withId) })
  },
  // An edit brings only the new attachments.
  'POST customer/execRecord/edit': ({ user, params }) => {
    const record = execRecords.find(({ id }) => id === Number(params.id)) ?? refuse('该记录不存在')
    personShown(user, record.userId)
    Object.assign(record, fieldsOf(params))
    record.imgList.push(...(params.imgList ?? []).map(withId))
  },
}
