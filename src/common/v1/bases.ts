import { ApiError } from './errors'

/** Without a reply that could be read, another base may answer; a refusal is the backend's word. */
const mayAskAnother = (error: unknown): boolean =>
  error instanceof ApiError && error.originalError !== undefined

/** Asks one base after the other until one gives an answer. */
export async function tryBases<T>(
  [base = '', ...others]: readonly string[],
  ask: (base: string) => Promise<T>,
): Promise<T> {
  try {
    return await ask(base)
  } catch (error) {
    if (!others.length || !mayAskAnother(error)) throw error
    return tryBases(others, ask)
  }
}
