import { ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { parseUploadResponseFileUrl, uploadApi } from '@/api/uploads'
import { pickPhotos } from '@/features/files/photos'

interface SlotPicture {
  /** On the phone, or the address. */
  path: string
  /** Once it is on the server. */
  address?: string
}

/**
 * Pictures that each have a place of their own, such as both sides of an identity card:
 * `const slots = usePictureSlots<'front' | 'back'>()`. They are uploaded when the form is sent.
 */
export function usePictureSlots<Slot extends string>() {
  const pictures = ref<Partial<Record<string, SlotPicture>>>({})

  /** Empty for a slot without a picture. */
  const pathOf = (slot: Slot) => pictures.value[slot]?.path ?? ''

  function put(slot: Slot, path: string) {
    pictures.value[slot] = { path }
  }

  /** The pictures of a record that the back end has. */
  function putStored(addresses: Partial<Record<Slot, string | null>>) {
    for (const [slot, address] of Object.entries<string | null | undefined>(addresses))
      pictures.value[slot] = address ? { path: address, address } : undefined
  }

  const remove = (slot: Slot) => void (pictures.value[slot] = undefined)

  async function pick(slot: Slot) {
    const [path] = await pickPhotos(1, { anySize: true })
    if (path)
      put(slot, path)
  }

  async function uploadOne(picture: SlotPicture) {
    picture.address = parseUploadResponseFileUrl(await uploadApi.uploadMultipleImagesFile({}, picture.path))
    if (!picture.address)
      throw new Error('上传结果中没有文件地址')
  }

  /**
   * The addresses of these slots, with an empty text for one without a picture. Nothing when an upload has failed, of which the user
   * has been told: the others are kept, so that the next call uploads only what is missing.
   */
  async function upload<Wanted extends Slot>(slots: readonly Wanted[]): Promise<Record<Wanted, string> | undefined> {
    const held = slots.map(slot => pictures.value[slot])
    const failures: unknown[] = []
    await Promise.all(held.map(picture => picture && !picture.address && uploadOne(picture).catch(failure => failures.push(failure))))
    // Once more when all have ended: in WeChat the uploads' indicator takes the toast of the first failure with it.
    if (failures.length)
      return void explainFailure(failures[0], '图片上传失败')
    return Object.fromEntries(slots.map((slot, index) => [slot, held[index]?.address ?? ''])) as Record<Wanted, string>
  }

  return { pathOf, put, putStored, remove, pick, upload }
}
