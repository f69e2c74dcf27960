import { newDebounce } from './debounce'

/** As the other `debounce`, with a wait that no page outside the assessments can cancel. */
export const debounce = newDebounce()
