/** A Chinese font that every reader brings itself, so the file stays small. */
const FONT = `<</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UCS2-H/DescendantFonts[<</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/W[1 95 500]
/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 2>>/FontDescriptor 6 0 R>>]>>`
const FONT_DESCRIPTOR = '<</Type/FontDescriptor/FontName/STSong-Light/Flags 6/FontBBox[-25 -254 1000 880]/ItalicAngle 0/Ascent 880/Descent -120/CapHeight 880/StemV 93>>'

const hexOf = (text: string) => text.split('').map(letter => letter.charCodeAt(0).toString(16).padStart(4, '0')).join('')
const write = (text: string, size: number, y: number) => `BT /F ${size} Tf 40 ${y} Td <${hexOf(text)}> Tj ET`

/** One A5 page: a title over lines of up to 24 Chinese letters. It is all ASCII, so its lengths are its byte offsets. */
export function pdfOf({ title, lines }: { title: string, lines: string[] }) {
  const content = [write(title, 22, 530), '40 514 m 380 514 l S', ...lines.map((line, row) => write(line, 14, 480 - row * 30))].join('\n')
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 420 595]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>>',
    `<</Length ${content.length}>>\nstream\n${content}\nendstream`,
    FONT,
    FONT_DESCRIPTOR,
  ]
  let body = '%PDF-1.4\n'
  let offsets = '0000000000 65535 f \n'
  for (const [index, object] of objects.entries()) {
    offsets += `${String(body.length).padStart(10, '0')} 00000 n \n`
    body += `${index + 1} 0 obj\n${object}\nendobj\n`
  }
  const size = objects.length + 1
  return `${body}xref\n0 ${size}\n${offsets}trailer\n<</Size ${size}/Root 1 0 R>>\nstartxref\n${body.length}\n%%EOF\n`
}
