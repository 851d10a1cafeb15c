import { computed, reactive } from 'vue'
import { useCountdown } from '@/hooks/useCountdown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'

const WAIT_SECONDS = 60

interface SmsCodeOptions {
  /** Why no code can be sent yet, as a text for the user; empty when it can. */
  problem: () => string | undefined
  send: () => Promise<unknown>
  /** Toasted once the code is on its way. */
  sentText?: string
  /** The button's text during the countdown; "59s" unless given. */
  countdownText?: (seconds: number) => string
  /** The request client has told the user already. */
  onFailure?: (failure: unknown) => void
}

/** The button of an `SmsCodeInput`: one request at a time, and a minute's wait after each code that was sent. */
export function useSmsCode({ problem, send, sentText, countdownText = seconds => `${seconds}s`, onFailure }: SmsCodeOptions) {
  const { time, running, start } = useCountdown(WAIT_SECONDS)

  const { trigger: request, locked: sending } = useSubmitGuard(async ({ lock, unlock }) => {
    if (running.value)
      return
    const complaint = problem()
    if (complaint)
      return toast(complaint)

    lock()
    try {
      await send()
      start()
      if (sentText)
        toast(sentText)
    }
    catch (failure) {
      onFailure?.(failure)
    }
    finally {
      unlock()
    }
  })

  return reactive({
    buttonText: computed(() => time.value === WAIT_SECONDS ? '获取验证码' : countdownText(time.value)),
    waiting: computed(() => sending.value || running.value),
    request,
  })
}
