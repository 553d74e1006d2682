/** Who sells in the shop. */
export interface Store {
  id: number
  name: string
  ownerId: number
  picture: string
  /** A merchant has a seller account; a personal store opens with its owner's member key. */
  type: 'merchant' | 'personal'
  sellerName: string
  /** The service's own: nobody rates it. */
  isPlatform?: boolean
}

export const stores: readonly Store[] = [
  {
    id: 301,
    name: '松江街百货',
    ownerId: 105,
    picture: 'market-2',
    type: 'merchant',
    sellerName: 'songjiang',
  },
  {
    id: 202,
    name: '하늘상점',
    ownerId: 102,
    picture: 'avatar-7',
    type: 'personal',
    sellerName: 'haneul',
  },
  {
    id: 302,
    name: 'Kelmo 自营',
    ownerId: 110,
    picture: 'market-1',
    type: 'merchant',
    sellerName: 'kelmo',
    isPlatform: true,
  },
]

export const storeById = (id: number): Store | undefined => stores.find((store) => store.id === id)
