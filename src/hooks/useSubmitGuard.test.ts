import { expect, it } from 'vitest'
import { useSubmitGuard } from './useSubmitGuard'

it('drops taps only between the lock and the unlock of its handler', () => {
  const sent: string[] = []
  let settle = () => {}
  const { trigger, locked } = useSubmitGuard(({ lock, unlock }, code: string) => {
    if (!code)
      return
    lock()
    sent.push(code)
    settle = unlock
  })

  trigger('')
  expect(locked.value).toBe(false)
  trigger('first')
  trigger('double tap')
  expect(locked.value).toBe(true)
  settle()
  trigger('second')
  expect(sent).toEqual(['first', 'second'])
})
