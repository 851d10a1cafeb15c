// const draft = usePhotoDraft(5); <PhotoGrid :photos="draft.paths.value" @add="draft.pick()" @remove="draft.remove" />
// On saving: `const addresses = await draft.upload()`, which is undefined when the user has been told of a failure.
import { computed, ref } from 'vue'
import { pickPhotos, uploadPhotos } from './photos'

/** The photos of a form that uploads them when it is saved. */
export function usePhotoDraft(limit: number, { anySize = false, newestFirst = false } = {}) {
  /** A photo has an address once it is on the server. */
  const photos = ref<{ path: string, address?: string }[]>([])
  const room = () => Math.max(0, limit - photos.value.length)

  /** The photos of the record being edited: all are kept, also beyond the limit. */
  function setStored(addresses: string[]) {
    photos.value = addresses.map(address => ({ path: address, address }))
  }

  /** Takes as many as there is room for. */
  function addLocal(paths: string[]) {
    const added = paths.slice(0, room()).map(path => ({ path }))
    photos.value = newestFirst ? [...added, ...photos.value] : [...photos.value, ...added]
  }

  /** The addresses of all photos, in their order. After a failed save, a second call uploads nothing again. */
  async function upload() {
    const held = [...photos.value]
    const local = held.filter(photo => !photo.address)
    const addresses = await uploadPhotos(local.map(photo => photo.path))
    if (addresses.length < local.length)
      return
    local.forEach((photo, index) => photo.address = addresses[index])
    return held.map(photo => photo.address!)
  }

  return {
    paths: computed(() => photos.value.map(photo => photo.path)),
    setStored,
    addLocal,
    pick: async () => addLocal(await pickPhotos(room(), { anySize })),
    remove: (index: number) => void photos.value.splice(index, 1),
    upload,
  }
}
