import type { Context } from 'hono'
import { Hono } from 'hono'
import { parsePlace, placeText } from '@/domain/safety/geography'
import { addressAt, placesAround } from '../../town/addresses'

/** The service has its own way of saying no: status 200, and a "0" inside. */
function answer(c: Context, makeAnswer: (place: NonNullable<ReturnType<typeof parsePlace>>) => object) {
  const place = parsePlace(c.req.query('location'))
  if (!c.req.query('key'))
    return c.json({ status: '0', info: 'INVALID_USER_KEY' })
  return c.json(place ? { status: '1', info: 'OK', ...makeAnswer(place) } : { status: '0', info: 'INVALID_PARAMS' })
}

/** Stands in for the foreign service that knows streets and places. They are those of the drawn town. */
export const mapService = new Hono()
  .get('/v3/geocode/regeo', c => answer(c, place => ({ regeocode: { formatted_address: addressAt(place) } })))
  .get('/v5/place/around', c => answer(c, (place) => {
    const { keywords = '', page_size = '10' } = c.req.query()
    const pois = placesAround(place, keywords).slice(0, Number(page_size))
    return { count: `${pois.length}`, pois: pois.map(({ place, distance, ...poi }) => ({ ...poi, location: placeText(place), distance: `${distance.toFixed(1)}` })) }
  }))
