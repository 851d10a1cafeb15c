import type { RouteRecordRaw } from 'vue-router'

/** The web build writes every page here that the app can't start with: see `scripts/deeperPages.ts`. Elsewhere the framework's own table holds them all. */
export const deeperPages: RouteRecordRaw[] = []
