const LONGEST_PX = 88

/** The longest round length that fits. */
export function scaleBarOf(metresPerPixel: number) {
  const longest = LONGEST_PX * metresPerPixel
  const power = 10 ** Math.floor(Math.log10(longest))
  const metres = [5, 2, 1].find(figure => figure * power <= longest)! * power
  return { width: metres / metresPerPixel, text: metres < 1000 ? `${metres}米` : `${metres / 1000}公里` }
}
