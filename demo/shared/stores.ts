export interface Store {
  id: number
  name: string
  /** The features that are switched on in the store, by the names that the app asks for. */
  entrances: Record<string, boolean>
}

export const brand = { id: 7, name: 'Tessaro' }

export const stores = (): Store[] => [
  { id: 101, name: 'Tessaro 滨江店', entrances: { contract: true } },
  { id: 102, name: 'Tessaro 湖畔店', entrances: { contract: false } },
  { id: 103, name: 'Tessaro 城西店', entrances: { contract: true } },
]

/** The id of the youngest store, whose profits are known for half a year. */
export const YOUNGEST = 103

export const storeName = ({ stores }: { stores: Store[] }, storeId: number) =>
  stores.find(({ id }) => id === storeId)?.name ?? ''
