import type { Call, Routes } from '../endpoint'
import { Hono } from 'hono'
import { loginAnswerOf, people } from '../data/people'
import { refuse } from '../endpoint'
import { table } from '../state'

export const UPLOADED_FILES_PATH = '/mobile/uploaded'

const files = table<File>()

/** Keeps the call's file and gives its address. That ends as the file's name does: the app tells documents by it. */
export function keepUpload({ params }: Call<unknown>) {
  const file: unknown = params.file ?? params.files
  if (!(file instanceof File))
    refuse('请选择要上传的文件')
  const ending = file.name.match(/\.(\w+)$/)?.[1] ?? file.type.match(/\/(\w+)/)?.[1] ?? 'bin'
  return `${UPLOADED_FILES_PATH}/${files.push(file)}.${ending}`
}

export const uploadedFiles = new Hono().get('/:name', (c) => {
  const file = files[Number.parseInt(c.req.param('name')) - 1]
  return file ? new Response(file) : c.body(null, 404)
})

export const upload: Routes = {
  'POST customer/uploadImages': call => ({ fileId: keepUpload(call) }),
  'POST upload/uploadFileNew': call => ({ url: keepUpload(call) }),
  'POST upload/UploadFileMultiple': call => [keepUpload(call)],
  // The hosted file chooser knows the token, but not the rest of the session.
  'POST upload/fromChooser': {
    open: call => people.some(person => loginAnswerOf(person).authorization === call.params.token) ? { url: keepUpload(call) } : refuse('登录状态已过期，请重新登录', 401),
  },
}
