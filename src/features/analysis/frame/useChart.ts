import type { ApiResponse } from '@/api/request'
import { useAnswer } from '@/shared/composables/useAnswer'

/** What a chart draws, worked out once of the rows that came. */
export const useChart = <Row, Drawn>(load: () => Promise<ApiResponse<Row[]>>, draw: (rows: Row[]) => Drawn) =>
  useAnswer(
    async () => {
      const { code, info } = await load()
      return { code, info: draw(Array.isArray(info) ? info : []) }
    },
    { starts: false },
  )
