import { stored } from '@/platform/storage'

/** The id of the job that the signed-in person works in just now. */
export const currentJob = () => stored(`job-${stored('userId') ?? ''}`)?.id
