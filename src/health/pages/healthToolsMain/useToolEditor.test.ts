import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useToolEditor } from './useToolEditor'

async function startEditing() {
  signInAs(FATHER)
  const { state: editor } = mountPage(useToolEditor)
  await vi.waitUntil(() => editor.homeTools.value.length)
  editor.isEditing.value = true
  return editor
}

it('sends neither nine tools nor none', async () => {
  const editor = await startEditing()
  editor.add(editor.allTools.value[8])
  await editor.save()
  editor.homeTools.value.forEach(editor.remove)
  await editor.save()
  expect(toastTexts()).toEqual(['工具不可以超过8个', '请至少保留1个工具'])
  expect(host.requests).toHaveLength(1)
})

it('keeps the choice when saving fails, and saves each tool once, in the chosen order', async () => {
  const editor = await startEditing()
  editor.homeTools.value.forEach(editor.remove)
  for (const index of [9, 0, 9])
    editor.add(editor.allTools.value[index])

  host.intercept = () => envelope({ code: 500 })
  await expect(editor.save()).rejects.toBeDefined()
  expect([editor.isEditing.value, host.events]).toEqual([true, []])

  host.intercept = undefined
  await editor.save()
  expect(host.requests.at(-1)?.data).toEqual([{ menuId: 10 }, { menuId: 1 }])
  expect([editor.isEditing.value, host.events]).toEqual([false, [{ name: 'refresh-home-menu', payload: '' }]])
})
