/** For codes and ids: the back end writes them as numbers or as texts. An empty text is no 0. */
export const isSame = (one: unknown, other: unknown) => String(one) === String(other)
