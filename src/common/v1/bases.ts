import { ApiError } from './errors'

/** Another address is asked only where no reply could be read. A refusal is an answer. */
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
