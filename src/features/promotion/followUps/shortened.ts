import type { Figure } from '@/api/types'

/** A figure with two decimals at most: clubs send some as they were computed, as a BMI of 24.653061224489797. */
export const shortened = (figure?: Figure | null) =>
  /\.\d{3}/.test(String(figure)) ? Number(Number(figure).toFixed(2)) : figure
