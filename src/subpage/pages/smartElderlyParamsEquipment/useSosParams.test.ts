import { expect, it, vi } from 'vitest'
import { sensorOf, SOS_BUTTON } from '~demo/server/care/sensors'
import { FATHER, personById } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSosParams } from './useSosParams'

it('needs the first contact, keeps the form after a refusal, and saves once before it goes back', async () => {
  signInAs(FATHER)
  host.pages = [{ route: 'detail' }, { route: 'params' }]
  const { state } = mountPage(useSosParams, { id: `${SOS_BUTTON}`, data: encodeURIComponent('[{"value":",120"}]') })
  await state.save()
  expect([toastTexts(), host.requests]).toEqual([['请输入紧急联系人1'], []])

  state.form.phone1 = '110'
  host.intercept = () => envelope({ code: 500, msg: '设备不在线' })
  await state.save()
  expect(toastTexts().at(-1)).toBe('设备不在线')

  host.intercept = undefined
  await state.save()
  await state.save()
  expect(host.requests).toHaveLength(2)
  expect(sensorOf(personById(FATHER), SOS_BUTTON).sos).toEqual({ phone1: '110', phone2: '120', phone3: '', button1: '', button2: '' })
  await vi.waitFor(() => expect(host.navigations).toEqual(['navigateBack 1']), 3000)
})
