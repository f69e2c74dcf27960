/** Stands in for the pages that are still to be built. */
export const toCome = () => import('./PageToCome.vue')
