import type { PosterSurface } from './posterSurface'
import { drawableImage } from '#phone/share'

/** A data address, a web address or a local path, or what gives one. */
export type ImageSource = string | Promise<string> | (() => string | Promise<string>)

export interface PosterImage {
  /** 0 when it did not load. */
  width: number
  height: number
  /** What the surface draws; nothing when it did not load. */
  drawable?: string | CanvasImageSource
}

const DATA_ADDRESS = /^data:image\/(\w+);base64,([\s\S]+)$/

/** What has loaded, or is loading, for all posters. */
export const posterImageCache = new Map<string, Promise<PosterImage>>()

let lastFileTime = 0

/** Two files of one millisecond must not share a name. */
function newFileName(extension: string) {
  lastFileTime = Math.max(Date.now(), lastFileTime + 1)
  return `poster_img_${lastFileTime}.${extension}`
}

const obtain = async (source: ImageSource) => typeof source === 'function' ? source() : source

async function download(url: string) {
  const info = await uni.getImageInfo({ src: url }).catch(() => undefined)
  if (info)
    return info.path || url
  const { tempFilePath } = await uni.downloadFile({ url })
  return tempFilePath
}

async function loadablePath(address: string) {
  if (/^https?:\/\//.test(address))
    return download(address)
  if (!address.startsWith('data:image/'))
    return address
  const [, type, data] = address.match(DATA_ADDRESS) ?? []
  if (!data)
    throw new Error('不支持的 data URL 格式')
  return drawableImage(data.replace(/[\r\n]/g, ''), newFileName(type === 'jpeg' ? 'jpg' : type))
}

async function load(surface: PosterSurface, source: ImageSource, fallback?: ImageSource) {
  const image = await obtain(source).then(loadablePath).then(surface.loadImage).catch((failure) => {
    console.error('创建或加载图片失败', failure)
    throw failure
  })
  if (image.drawable || fallback === undefined)
    return image
  return obtain(fallback).then(loadablePath).then(surface.loadImage).catch((failure) => {
    console.warn('加载默认图失败', failure)
    return image
  })
}

/**
 * Loads a picture once for all posters. Rejects when there is no file to load; a file that holds no picture resolves without
 * a `drawable`. Either may do better the next time, so neither is kept.
 */
export function fetchImage(surface: PosterSurface, source: ImageSource, fallback?: ImageSource) {
  if (typeof source !== 'string')
    return load(surface, source, fallback)

  const known = posterImageCache.get(source)
  if (known)
    return known
  const pending = load(surface, source, fallback)
  posterImageCache.set(source, pending)
  const forget = () => posterImageCache.delete(source)
  pending.then(image => image.drawable || forget(), forget)
  return pending
}
