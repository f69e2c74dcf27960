import { defineAsyncComponent } from 'vue'

/** Its library is only for the longest lists. */
export const loadLongRows = () => import('./LongRows.vue')
export const LongRows = defineAsyncComponent(loadLongRows)
