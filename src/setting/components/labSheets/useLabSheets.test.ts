import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useLabSheets } from './useLabSheets'

const sent = (path: string) => host.requests.filter(({ url }) => url.includes(path))

it('loses no sheet when the upload or the save fails, and deletes the removed ones after the save', async () => {
  signInAs(MOTHER)
  const order = (await ApiModel.main.getEstimateRecord({})).data!.find(({ status }) => status === 2)!
  const { state } = mountPage(() => useLabSheets({ order, isNew: false }))
  const [{ id }] = state.pictures.value
  state.removePicture(0)
  state.addPhotos([{ tempFilePath: '/tmp/new.png', size: 1 }])

  for (const path of ['UploadFileMultiple', 'uploadImages']) {
    host.intercept = ({ url }) => url.includes(path) ? envelope({ code: 500, msg: '网络异常' }) : undefined
    await state.save().catch(() => {})
  }
  expect(sent('deleteImage')).toEqual([])

  host.intercept = undefined
  await Promise.all([state.save(), state.save()])
  expect(sent('uploadImages')).toHaveLength(2)
  expect(sent('deleteImage').map(({ url }) => url)).toEqual([expect.stringContaining(`imageId=${id}`)])
  expect([host.events.map(({ name }) => name), host.navigations.length]).toEqual([['updateCancerList'], 1])
})

it('takes no save without a sheet, and at most five of a kind', async () => {
  signInAs(MOTHER)
  const { state } = mountPage(() => useLabSheets({ order: { orderNo: 'KVCANCER100224', status: 1 }, isNew: true }))
  await state.save()
  const file = (name: string) => ({ url: `https://files/${name}`, name, size: 2048 })
  state.addFiles(['a.pdf', 'b.pdf', 'c.pdf', 'd.pdf'].map(file))
  state.addFiles(['d.pdf', 'e.pdf', 'f.pdf'].map(file))
  state.addFiles([file('g.pdf')])
  expect(state.pdfs.value.map(({ name }) => name)).toEqual(['e.pdf', 'f.pdf', 'a.pdf', 'b.pdf', 'c.pdf', 'd.pdf'])
  expect(toastTexts()).toEqual(['请上传检验单', '最多选择五个文件'])
})
