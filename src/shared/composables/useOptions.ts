import { type ApiResponse, done } from '@/api/request'
import { isSame } from '@/shared/lib/isSame'
import { type RowIn, rowsOf } from '@/shared/lib/rowsOf'
import { type Answered, useAnswer } from './useAnswer'

export interface Option<Value> {
  value: Value
  /** The back end's records may lack it. */
  text?: string | null
}
/** What there is to choose from: at hand, or asked of the back end and so perhaps on its way or lost. */
export type Options<Value> = readonly Option<Value>[] | Answered<readonly Option<Value>[]>

/** A list of the back end to choose from; `first` are the choices that stand before it. */
export const useOptions = <Answer extends ApiResponse, Value>(
  load: () => Promise<Answer>,
  optionOf: (row: RowIn<Answer>) => Option<Value>,
  first: readonly Option<Value>[] = [],
) => useAnswer(async () => [...first, ...rowsOf(await done(load())).map(optionOf)])

export const stateOf = <Value>(options: Options<Value>) =>
  'status' in options ? options : { status: 'there' as const, info: options }

export const nameIn = <Value>(options: Options<Value>, chosen: unknown) =>
  stateOf(options).info?.find(({ value }) => isSame(value, chosen))?.text
