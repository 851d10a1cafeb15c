/*
 * Moves a map so that the safe area's middle, the alarm or both can be seen. The props become two
 * computed places, and `getMapRegion` picks those worth showing. `moveToLocation` runs after
 * mounting and again when a coordinate changes, each time a tick later so that the map has taken
 * up the new props.
 */
import type { Place } from '@/domain/safety/geography'
import type { MapHandle } from '@/features/safety/PlaceMap/contract'
import { computed, nextTick, onMounted, ref, watch } from 'vue'
import { isPlace } from '@/domain/safety/geography'

type Coordinate = number | string

export interface RegionProps {
  /** The middle of the safe area. */
  latitude?: Coordinate
  longitude?: Coordinate
  /** Where the watch was when an alarm rose. */
  alarmLat?: number
  alarmLng?: number
  showAlarmMarker?: boolean
}

const MARGIN_PX = 60

/** Keeps the safe area's middle and the alarm in view. */
export function useRegion(props: RegionProps) {
  const mapRef = ref<MapHandle>()
  // An absent coordinate turns into NaN here instead of failing, so `isPlace` has to be asked
  // before the place is used.
  const centre = computed((): Place => ({ latitude: Number(props.latitude), longitude: Number(props.longitude) }))
  const alarm = computed((): Place => ({ latitude: Number(props.alarmLat), longitude: Number(props.alarmLng) }))
  const hasAlarmMarker = computed(() => !!props.showAlarmMarker && isPlace(alarm.value))
  const getMapRegion = () => [...isPlace(centre.value) ? [centre.value] : [], ...hasAlarmMarker.value ? [alarm.value] : []]

  async function moveToLocation() {
    const map = mapRef.value
    const points = getMapRegion()
    if (!map)
      return
    if (!points.length)
      return console.warn('没有有效的坐标点')
    try {
      // Middle and alarm together are fitted with 60 px around them; a single point is only
      // centred.
      await (points.length > 1 ? map.fit(points, MARGIN_PX) : map.moveTo(points[0]))
    }
    catch (failure) {
      console.error('地图移动失败:', failure)
      // When the first move fails, the middle alone is tried. A second failure is just logged, so
      // callers need not catch anything.
      if (isPlace(centre.value))
        await map.moveTo(centre.value).catch(failure => console.error('降级移动也失败:', failure))
    }
  }

  onMounted(() => nextTick(moveToLocation))
  watch([() => props.latitude, () => props.longitude, () => props.alarmLat, () => props.alarmLng], () => nextTick(moveToLocation))

  return { mapRef, centre, alarm, hasAlarmMarker, getMapRegion, moveToLocation }
}
