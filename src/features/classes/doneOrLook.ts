import { done, isRefused } from '@/api/request'

/** As `done`. Without an answer only the back end knows whether it has gone through: `look` asks it again. */
export async function doneOrLook<Answer extends Parameters<typeof isRefused>[0]>(
  sending: Promise<Answer>,
  look: () => Promise<unknown>,
) {
  try {
    return await done(sending)
  } catch (error) {
    if (!isRefused(await sending.catch(() => ({})))) void look()
    throw error
  }
}
