import type { VolunteerApplication } from '@/domain/membership/volunteers'
import type { usePictureSlots } from '@/features/membership/usePictureSlots'
import { ref } from 'vue'
import { chooseImagesOrNone } from '@/features/files/photos'
import { formatByteSize } from '@/utils/numbers'
import { toast } from '@/utils/toast'

const MOST = 2

/** What else an existing volunteer wants to show. Each photo has a slot of its own. */
export function useExtraPhotos(slots: ReturnType<typeof usePictureSlots<string>>) {
  const photos = ref<{ slot: string, name: string, remark: string }[]>([])
  let added = 0

  const newSlot = () => `extra${added++}`

  function putStored(files: NonNullable<VolunteerApplication['extraFiles']>) {
    photos.value = files.map(({ imageUrl, name, remark }) => {
      const slot = newSlot()
      slots.putStored({ [slot]: imageUrl })
      return { slot, name, remark }
    })
  }

  async function add() {
    if (photos.value.length >= MOST)
      return toast('最多只能选择两张图片')
    for (const { path, size, name } of await chooseImagesOrNone(MOST - photos.value.length)) {
      const slot = newSlot()
      slots.put(slot, path)
      photos.value.push({ slot, name: name ?? path.split('/').pop()!, remark: formatByteSize(size) })
    }
  }

  function remove(slot: string) {
    photos.value = photos.value.filter(photo => photo.slot !== slot)
    slots.remove(slot)
  }

  return { photos, putStored, add, remove }
}
