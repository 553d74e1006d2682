export type CloudMethod = (params?: Record<string, unknown>) => Promise<unknown>

/** A method that the object lacks is absent. */
export type CloudObject = Readonly<Record<string, CloudMethod | undefined>>

export interface CloudCall {
  object: string
  method: string
  params: readonly unknown[]
}

/** Never holds the call's parameters: it is logged, and they may hold a password. */
export interface CloudFailure {
  object: string
  method: string
  error: unknown
}

export interface CallInterceptor {
  /** Runs in the same turn, ahead of every call. */
  before?(call: CloudCall): void
  success?(): void
  complete?(): void
  fail?(failure: CloudFailure): void
}

export interface CloudClient {
  cloudObject?(name: string): CloudObject
  interceptCalls(interceptor: CallInterceptor): void
  onDatabaseError?(handler: (error: { code?: unknown; message?: unknown }) => void): void
  tempFileUrls?(ids: readonly string[]): Promise<{ tempFileURL: string }[]>
  readUsers?(ids: readonly string[], fields: string): Promise<unknown[]>
}
