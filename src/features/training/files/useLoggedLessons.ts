import { ref } from 'vue'
import type { ApiResponse } from '@/api/request'
import type { LoggedLesson, LogsQuery } from '@/api/trainingLogs'
import type { List } from '@/api/types'
import { usePage } from '@/platform/pages'
import { usePagedList } from '@/shared/composables/usePagedList'

/** Booked lessons with the states of their logs. They load again when the page is shown: logs may have changed. */
export function useLoggedLessons(load: (query: LogsQuery) => Promise<ApiResponse<List<LoggedLesson>>>) {
  const keyWord = ref('')
  const lessons = usePagedList((page, limit) => load({ page, limit, keyWord: keyWord.value }), { starts: false })
  usePage().on('show', lessons.reloadQuietly)
  return { keyWord, lessons }
}
