/** What to tell about a form: the text beside the first thing that is wrong. */
export const firstProblem = (checks: [isWrong: unknown, text: string][]) => checks.find(([isWrong]) => isWrong)?.[1]
