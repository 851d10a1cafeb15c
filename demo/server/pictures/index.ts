import { Hono } from 'hono'

export const pictures = new Hono().get('*', c =>
  c.body('<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200"><rect width="200" height="200" rx="40" fill="#E3F8F9"/></svg>', 200, { 'content-type': 'image/svg+xml' }))
