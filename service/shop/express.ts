/*
 * Lists the delivery companies and finds a name by id; an unknown id gives two empty names.
 */
import type { Names } from '../wire'

export const expressCompanies: readonly { id: number; code: string; name: Names }[] = [
  { id: 1, code: 'jiangpan', name: ['江畔快运', '강변택배'] },
  { id: 2, code: 'linli', name: ['邻里配送', '이웃배송'] },
]

export const expressName = (id: number): Names =>
  expressCompanies.find((company) => company.id === id)?.name ?? ['', '']
