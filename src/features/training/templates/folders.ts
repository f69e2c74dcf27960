import { done } from '@/api/request'
import { type TemplateFolder, trainingTemplateGroupList } from '@/api/trainingTemplates'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'

export type ListedTemplate = TemplateFolder['trainingTemplateList'][number]

declare module '@/platform/events' {
  interface Events {
    /** A folder was made or has a new name. */
    TemplateListRefreshPage: undefined
  }
}

export const allFolders = () => trainingTemplateGroupList({ page: 1, limit: -1 })
/** Tells what became of a write that nobody answered. */
export const foldersNow = async () => rowsOf(await done(allFolders()))

/** The club's, which every coach sees; any other is his own. */
export const isSystem = ({ type }: TemplateFolder) => isSame(type, 1)

export const templatesIn = ({ trainingTemplateList }: TemplateFolder) => trainingTemplateList ?? []

export const movementNames = ({ trainingTemplateLogMapList }: ListedTemplate) =>
  (trainingTemplateLogMapList ?? [])
    .flatMap(({ trainingTemplateLogMovementsList }) => trainingTemplateLogMovementsList ?? [])
    .flatMap(({ movementsName }) => movementsName || [])
    .join('，')
