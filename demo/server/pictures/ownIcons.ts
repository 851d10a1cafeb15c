import { BOLD, box, CENTRED, circle, line, shape, text } from './svg'

// Things that no icon set has in colour, drawn like its own icons.
const digits = (words: string, x: number, y: number, size: number) => text(words, x, y, size, '#9FF3E4', { ...BOLD, ...CENTRED })

/** Each 32 wide and high. */
export const ownIcons: Record<string, string | undefined> = {
  'body-scale': [
    box(2, 6, 28, 24, 5, '#A9B8C9'),
    box(2, 3, 28, 25, 5, '#E6EDF5'),
    box(10, 6, 12, 6, 1.5, '#2B4A5E'),
    digits('65.2', 16, 10.7, 4.6),
    ...[6, 19].flatMap(x => [box(x, 14.5, 7, 11, 3.5, '#B9C8D8'), box(x + 1, 15.5, 5, 9, 2.5, '#D3DEE9')]),
  ].join(''),
  'pressure-meter': [
    line('M9 14c0 6 2 9 6 9', '#7C8DA1', 1.6),
    box(1, 2, 17, 13, 3, '#3F74C9'),
    box(1, 2, 17, 11, 3, '#5F94E8'),
    box(12, 2, 3, 11, 0, '#3F74C9'),
    box(11, 12, 20, 18, 3.5, '#A9B8C9'),
    box(11, 10.5, 20, 18, 3.5, '#E6EDF5'),
    box(13.5, 13, 10, 13, 1.5, '#2B4A5E'),
    digits('128', 18.5, 18.4, 5),
    digits('82', 18.5, 24.4, 5),
    circle(27.3, 23.4, 2.2, '#17B8A2'),
    shape('M27.3 18.6l-2-2a1.2 1.2 0 0 1 2-1.4 1.2 1.2 0 0 1 2 1.4z', '#EE5F5B'),
  ].join(''),
}
