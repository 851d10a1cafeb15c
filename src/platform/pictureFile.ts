const ADDRESS = /^(?:https?:|blob:|file:\/\/|_doc\/|\/|\.{1,2}\/)/i
const DATA_URL = /^data:image\/([^;]+);base64,/i

/**
 * The path of a picture that came as a path or as base64 data. An upload sends files only,
 * but in a browser, which has none, it takes the data as well.
 */
export async function pictureFile(given: string) {
  const picture = given.trim()
  if (!picture)
    throw new Error('图片数据为空')
  if (ADDRESS.test(picture) || typeof plus === 'undefined')
    return picture

  const data = picture.replace(/\s/g, '')
  const type = data.match(DATA_URL)?.[1].toLowerCase()
  const extension = type === 'jpeg' ? 'jpg' : type ?? 'png'
  const now = Date.now()
  const path = `_doc/temp/temp_image_${now}.${extension}`
  const bitmap = new plus.nativeObj.Bitmap!(`signature_${now}`)
  try {
    await new Promise((resolve, reject) => bitmap.loadBase64Data(type ? data : `data:image/png;base64,${data}`, () => resolve(undefined), reject))
    const { target } = await new Promise<{ target?: string }>((resolve, reject) => bitmap.save(path, { overwrite: true, format: extension === 'jpg' ? 'jpg' : 'png', quality: 100 }, resolve, reject))
    return target || path
  }
  finally {
    bitmap.clear()
  }
}
