/** Codes and ids come as numbers or as texts; an empty text is no 0. */
export const isSame = (one: unknown, other: unknown) => String(one) === String(other)
