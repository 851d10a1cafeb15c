/*
 * Asks for the album permission, notes each saved file in the phone's state and, where there is a
 * document, downloads it as well.
 */
import type * as Real from '@/platform/album'
import { saveToAlbum as downloadInBrowser } from '@/platform/album'
import { offerControls, phoneState, systemFailure } from './controls'
import { askUser } from './permissions'

const album = phoneState('album', () => ({ saved: [] as { filePath: string, kind: Real.MediaKind }[] }))

export const saveToAlbum: typeof Real.saveToAlbum = async (filePath, kind) => {
  if (!askUser('album'))
    throw systemFailure(kind === 'video' ? 'saveVideoToPhotosAlbum' : 'saveImageToPhotosAlbum', 'auth denied')
  // Noted before the download, so the entry stays even if that fails.
  album.saved.push({ filePath, kind })
  if (globalThis.document)
    await downloadInBrowser(filePath, kind)
}

export const savedMedia = () => album.saved

offerControls({ savedMedia })
