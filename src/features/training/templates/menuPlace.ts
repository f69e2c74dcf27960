export interface MenuEntry {
  text: string
  /** The entry removes something, and is red. */
  isGrave?: boolean
  tap: () => unknown
}

const GAP = 14
const EDGE = 12

/** Where a menu stands: below what was tapped, or above it if the screen ends too soon. */
export function menuPlace(
  { top, bottom, left, right }: Pick<DOMRect, 'top' | 'bottom' | 'left' | 'right'>,
  menu: { width: number; height: number },
  screenHeight: number,
) {
  const isAbove = screenHeight - bottom - GAP < menu.height
  const start = Math.max(EDGE, right + 8 - menu.width)
  return {
    isAbove,
    style: {
      top: `${isAbove ? top - GAP - menu.height : bottom + GAP}px`,
      left: `${start}px`,
      '--point': `${(left + right) / 2 - start}px`,
    },
  }
}
