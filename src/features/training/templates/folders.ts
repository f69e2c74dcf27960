import { done } from '@/api/request'
import { type TemplateFolder, trainingTemplateGroupList } from '@/api/trainingTemplates'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'

export type ListedTemplate = TemplateFolder['trainingTemplateList'][number]

declare module '@/platform/events' {
  interface Events {
    /** A folder has been added or renamed. */
    TemplateListRefreshPage: undefined
  }
}

export const allFolders = () => trainingTemplateGroupList({ page: 1, limit: -1 })
/** The folders as the back end now has them, to find out what became of a write without an answer. */
export const foldersNow = async () => rowsOf(await done(allFolders()))

/** Whether a folder is the club's, which every coach sees. All others are the coach's own. */
export const isSystem = ({ type }: TemplateFolder) => isSame(type, 1)

export const templatesIn = ({ trainingTemplateList }: TemplateFolder) => trainingTemplateList ?? []

export const movementNames = ({ trainingTemplateLogMapList }: ListedTemplate) =>
  (trainingTemplateLogMapList ?? [])
    .flatMap(({ trainingTemplateLogMovementsList }) => trainingTemplateLogMovementsList ?? [])
    .flatMap(({ movementsName }) => movementsName || [])
    .join('，')
