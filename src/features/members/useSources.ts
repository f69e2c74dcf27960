import { sourceList } from '@/api/prospects'
import { stored } from '@/platform/storage'
import { useOptions } from '@/shared/composables/useOptions'

/** The channels through which the brand's members come, to choose one of. */
export const useSources = () =>
  useOptions(
    () => sourceList({ brandId: stored('brandId') ?? '', limit: -1, enable: 1 }),
    ({ channelNo, name }) => ({ value: channelNo, text: name }),
  )
