/** The address of a picture of somebody's name, as if written by hand. */
export const writtenName = (name: string) => `/demo/signatures/${encodeURIComponent(name)}`
