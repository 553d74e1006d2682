export interface HttpReply {
  statusCode: number
  /** Parsed JSON, else the text. */
  data: unknown
}

export interface HttpRequest {
  url: string
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  /** GET: appended behind the address's own query. POST: encoded by the content type; a text goes unchanged. */
  data?: Record<string, unknown> | string
  timeout?: number
}

export interface HttpUpload {
  url: string
  filePath: string
  name: string
  fileName?: string
  formData?: Record<string, unknown>
  headers?: Record<string, string>
  timeout?: number
}

/** What an operation of the phone rejects with. */
export interface PlatformFailure {
  errMsg: string
}

/** Resolves with any reply, whatever its status; rejects with a `PlatformFailure` only without one. */
export interface HttpClient {
  request(request: HttpRequest): Promise<HttpReply>
  upload(upload: HttpUpload): Promise<{ statusCode: number; data: string }>
  download?(
    url: string,
    folder: string,
    progress: (state: { total: number; downloaded: number }) => void,
  ): Promise<{ status: number; fileName: string }>
}
