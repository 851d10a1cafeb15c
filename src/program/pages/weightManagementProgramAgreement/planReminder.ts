import { calendarService } from '@/program/utils/calendar-service'
import { toast } from '@/utils/toast'

const MESSAGE = '滴~今日减脂计划模式开启，请按计划进行健康打卡吧'

/** Puts the days of a plan into the phone's calendar, and tells the user how that went. False when it failed. */
export async function addPlanReminder({ title, startDay, days }: { title?: string, startDay: string, days?: string }) {
  try {
    const { mode, res } = await calendarService.addEvent({
      title: title || '体重管理计划',
      // The plan's day begins in China, wherever the phone is.
      startDate: `${startDay}T08:00:00+08:00`,
      durationDays: Math.max(1, Number.parseInt(days ?? '') || 1),
      description: MESSAGE,
      location: MESSAGE,
      remindTime: 60,
    })
    if ((res as { via?: string } | undefined)?.via === 'android-intent')
      toast('已调起系统日历，请确认保存', { duration: 3000 })
    else if (mode === 'weixin' || mode === 'app')
      toast('已添加日历提醒', { icon: 'success' })
    return true
  }
  catch (failure) {
    console.warn('添加日历失败:', failure)
    const { errMsg, message } = (failure ?? {}) as { errMsg?: string, message?: string }
    toast(errMsg || message || '请稍后在系统日历中手动添加', { duration: 2500 })
    return false
  }
}
