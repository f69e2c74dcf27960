/** Compares codes and ids, which the back end writes as numbers or as texts. An empty text is not 0. */
export const isSame = (one: unknown, other: unknown) => String(one) === String(other)
