import { defineStore } from 'pinia'

export const useWatchStatusStore = defineStore('watch-status', {
  state: () => ({
    /** A firmware upgrade is running: it has the watch to itself. */
    isupgrade: false,
  }),
})
