import type { Place } from '@/domain/safety/geography'

export interface PlaceMapProps {
  center: Place
  /** From 3 to 18: each level doubles the size of things. */
  zoom?: number
  markers?: MapMarker[]
  circles?: MapCircle[]
  /** Marks where the phone is. */
  showLocation?: boolean
}

/** Places that lie side by side are shown no closer than this. */
export const CLOSEST_FIT = 17

export interface MapHandle {
  moveTo: (place: Place) => Promise<unknown>
  /** Shows all the places, with so many pixels beside them. */
  fit: (places: Place[], margin: number) => Promise<unknown>
}

/** What stands on a map, in the words of the phones' own. */
interface MapMarker extends Place {
  id: number
  /** The middle of the picture's lower edge stands on the place. */
  iconPath: string
  /** In px. */
  width: number
  height: number
  ariaLabel?: string
}

export interface MapCircle extends Place {
  /** In metres. */
  radius: number
  color: string
  fillColor: string
  strokeWidth: number
}
