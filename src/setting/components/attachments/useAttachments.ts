import type { PostedFile } from '@/features/files/hostedChooser'
import { computed, reactive, ref } from 'vue'
import { documentTypeOf } from '@/domain/archive/documentTypes'
import { pickPhotos } from '@/features/files/photos'
import { usePhotoDraft } from '@/features/files/usePhotoDraft'
import { formatByteSize } from '@/utils/numbers'
import { toast } from '@/utils/toast'

export const MOST_PHOTOS = 9
const MOST_FILES = 5

interface StoredAttachment { id?: number, address?: string | null, name?: string | null, remark?: string | null }

/** A photo or, with a name, a document. */
interface NewAttachment { address: string, name?: string, remark?: string, isUpload?: true, isLocal?: true }

type Attachment = NewAttachment & { id?: number }

const readable = ({ id, address, name, remark }: StoredAttachment): Attachment[] => address ? [{ id, address, name: name ?? '', remark: remark ?? '' }] : []

/**
 * The photos and documents of a form whose record keeps its stored attachments until they are deleted by their ids.
 * What is new stands first, and photos are uploaded when the form is saved: `const added = await attachments.upload()`.
 */
export function useAttachments(stored: StoredAttachment[] = []) {
  const kept = stored.flatMap(readable)
  const files = ref(kept.filter(({ address }) => documentTypeOf(address)))
  const storedPhotos = ref(kept.filter(({ address }) => !documentTypeOf(address)))
  const newPhotos = usePhotoDraft(MOST_PHOTOS, { newestFirst: true })
  const photos = computed(() => [...newPhotos.paths.value, ...storedPhotos.value.map(({ address }) => address)])
  const photoRoom = computed(() => Math.max(0, MOST_PHOTOS - photos.value.length))
  const removedIds: number[] = []

  function addPhotos(paths: string[]) {
    if (photoRoom.value)
      newPhotos.addLocal(paths.slice(0, photoRoom.value))
    else
      toast(`最多上传${MOST_PHOTOS}张图片`)
  }

  /** Straight from the album or the camera. */
  async function pick() {
    if (photoRoom.value)
      addPhotos(await pickPhotos(photoRoom.value, { anySize: true }))
    else
      toast(`最多选择${MOST_PHOTOS}张图片`)
  }

  function addFiles(posted: PostedFile[]) {
    if (files.value.length >= MOST_FILES)
      return toast(`最多上传${MOST_FILES}个PDF文件`)
    const added = posted.filter(({ name }) => !files.value.some(file => file.name === name))
    files.value.unshift(...added.map(({ url, path, name, size }) => ({ address: url || path || '', name, remark: formatByteSize(size), isUpload: true, isLocal: true } as const)))
  }

  function take(list: Attachment[], index: number) {
    const [{ id }] = list.splice(index, 1)
    if (id !== undefined)
      removedIds.push(id)
  }

  function removePhoto(index: number) {
    const newCount = newPhotos.paths.value.length
    if (index < newCount)
      newPhotos.remove(index)
    else
      take(storedPhotos.value, index - newCount)
  }

  /** All that is new, or nothing when the user has been told of a failure. A second call uploads only what is still missing. */
  async function upload(): Promise<NewAttachment[] | undefined> {
    const addresses = await newPhotos.upload()
    return addresses && [...addresses.map(address => ({ address })), ...files.value.filter(({ id }) => id === undefined)]
  }

  return reactive({
    photos,
    photoRoom,
    files,
    isEmpty: computed(() => !photos.value.length && !files.value.length),
    addPhotos,
    pick,
    addFiles,
    removePhoto,
    removeFile: (index: number) => take(files.value, index),
    upload,
    /** The stored attachments that were taken out: to be deleted once the record is saved. */
    removedIds: () => removedIds,
  })
}

export type Attachments = ReturnType<typeof useAttachments>
