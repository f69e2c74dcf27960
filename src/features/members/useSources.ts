import { computed, shallowRef } from 'vue'
import { type Source, sourceList } from '@/api/member'
import { stored } from '@/platform/storage'
import { rowsOf } from '@/shared/lib/rowsOf'

/** The channels through which the brand's members come, to choose one of. */
export function useSources() {
  const sources = shallowRef<Source[]>([])
  return {
    sourceOptions: computed(() =>
      sources.value.map(({ channelNo, name }) => ({ value: channelNo, text: name || '--' })),
    ),
    sourceName: (chosen?: number | string) =>
      sources.value.find(({ channelNo }) => String(channelNo) === String(chosen))?.name,
    async loadSources() {
      sources.value = rowsOf(await sourceList({ brandId: stored('brandId') ?? '', limit: -1, enable: 1 }))
    },
  }
}
