/** Makes Base64 from the back end fit an image's `src`. */
export function toImageDataUrl(base64: string) {
  return base64.startsWith('data:image/') ? base64 : `data:image/png;base64,${base64}`
}
