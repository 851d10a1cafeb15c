export type MediaKind = 'image' | 'video'

/** Saves a local file. Rejects with the system's failure. A browser has no album: it downloads the file. */
export async function saveToAlbum(filePath: string, kind: MediaKind) {
  // #ifdef H5
  Object.assign(document.createElement('a'), { href: filePath, download: `kestova-${kind}-${Date.now()}` }).click()
  // #endif
  // #ifndef H5
  if (kind === 'video')
    await uni.saveVideoToPhotosAlbum({ filePath })
  else
    await uni.saveImageToPhotosAlbum({ filePath })
  // #endif
}
