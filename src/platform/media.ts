export type MediaSource = 'album' | 'camera'

export interface PickedFile {
  tempFilePath: string
  fileType?: 'image' | 'video'
  size?: number
  durationMs?: number
  mimeType?: string
  name?: string
  thumbTempFilePath?: string
}

/**
 * Paths of picked files are texts of the platform's own, never blob, data or web addresses; `fileUrl`
 * turns one into what an image or a video can show. A closed picker rejects with an `errMsg` that
 * contains "cancel".
 */
export interface Media {
  pickImages(options: {
    count: number
    sources?: readonly MediaSource[]
    compressed?: boolean
  }): Promise<string[]>
  pickVideo?(options: {
    sources?: readonly MediaSource[]
    maxSeconds: number
    compressed?: boolean
  }): Promise<PickedFile>
  pickMedia?(options: { count: number; maxSeconds: number }): Promise<PickedFile[]>
  viewImages(addresses: readonly string[], current: string | number): void
  fileUrl(path: string): string
  imageInfo?(address: string): Promise<{ width: number; height: number; orientation?: string }>
  fileInfo?(path: string): Promise<{ size: number }>
  nativePath?(path: string): string
  compressVideo?(
    path: string,
    options: { quality: string; bitrate: number; fps: number; resolution: number },
  ): Promise<{ tempFilePath: string }>
  videoPoster?(path: string): Promise<string>
  saveFile?(folder: string, name: string, content: Blob): Promise<string>
  savedFiles?(): Promise<{ filePath: string }[]>
  removeSavedFile?(path: string): Promise<void>
  recorder?(view: HTMLElement): Recorder
}

export type RecorderCommand = 'start' | 'pause' | 'resume' | 'finish' | 'retake' | 'dispose'

/** The camera recorder inside a page. */
export interface Recorder {
  send(command: RecorderCommand): void
  on(
    event: 'support' | 'state' | 'saved' | 'error' | 'fallback' | 'limit',
    handler: (detail: unknown) => void,
  ): void
}
