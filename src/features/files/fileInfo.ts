import { imgUrl } from '@/utils/envConfig'

/** Of one file, also as the screens word it. */
export const MOST_MEGABYTES = 10
/** The same in bytes. */
export const DEFAULT_MAX_SIZE = MOST_MEGABYTES * 1024 ** 2
export const DEFAULT_MAX_COUNT = 9

const SIZE_UNITS = ['B', 'KB', 'MB', 'GB']

export function formatFileSize(bytes: number) {
  const power = [1, 2, 3].filter(step => bytes >= 1024 ** step).length
  return `${Number((bytes / 1024 ** power).toFixed(2))}${SIZE_UNITS[power]}`
}

const icon = (name: string) => `${imgUrl}/WeChat/images/icon_file_${name}.png`
const FILE_ICONS = { pdf: icon('pdf'), image: icon('photo'), xls: icon('xls'), doc: icon('doc'), def: icon('photo') }

const ICONS_BY_ENDING = [
  [/\.(?:jpe?g|gif|png|svg|webp)$/i, FILE_ICONS.image],
  [/\.pdf$/i, FILE_ICONS.pdf],
  [/\.docx?$/i, FILE_ICONS.doc],
  [/\.xlsx?$/i, FILE_ICONS.xls],
] as const

export function getFileIconByName(name: string) {
  return ICONS_BY_ENDING.find(([ending]) => ending.test(name))?.[1] ?? FILE_ICONS.def
}

/** What a file of ours may be called after an address from outside. One without a usable name takes the fallback. */
export function safeFileName(address: string, fallback: number | string) {
  const name = address.split(/[?#]/)[0].split('/').pop()!.replace(/[^\w.-]/g, '')
  return /[^.]/.test(name) ? name : String(fallback)
}

/** A browser's address for a picked file. It says nothing of the file's name or type. */
export const isBlobAddress = (path: string) => path.startsWith('blob:')

/** A file as a list shows it. One that comes from a saved record may have a remark and no size. */
export interface ListedFile { path: string, name: string, size?: number | null, remark?: string | null }

export function describeFile({ path, name, size, remark }: ListedFile) {
  return {
    name,
    icon: getFileIconByName(path?.includes('.') && !isBlobAddress(path) ? path : name),
    note: remark || (typeof size === 'number' ? formatFileSize(size) : ''),
  }
}
