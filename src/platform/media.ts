export type MediaSource = 'album' | 'camera'

export interface PickedFile {
  tempFilePath: string
  fileType?: 'image' | 'video'
  /** In bytes. */
  size?: number
  durationMs?: number
  mimeType?: string
  name?: string
  thumbTempFilePath?: string
}

export interface PickVideoOptions {
  sources?: readonly MediaSource[]
  /** Ends a film that is shot for this. One from the album may be longer. */
  maxSeconds: number
  compressed?: boolean
}

/**
 * Paths of picked files are texts of the platform's own, never blob, data or web addresses; `fileUrl`
 * turns one into what an image or a video can show. A closed picker rejects with an `errMsg` that
 * contains "cancel". Photos and films go up without the spot where they were taken.
 */
export interface Media {
  pickImages(options: {
    count: number
    sources?: readonly MediaSource[]
    compressed?: boolean
  }): Promise<string[]>
  pickVideo(options: PickVideoOptions): Promise<PickedFile>
  /** Photos and videos in one go, from the album. Some phones have no such picker. */
  pickMedia?(options: { count: number; maxSeconds: number }): Promise<PickedFile[]>
  viewImages(addresses: readonly string[], current: string | number): void
  fileUrl(path: string): string
  /** Rejects for a path that leads to no file. */
  fileInfo(path: string): Promise<{ size: number }>
  compressVideo?(
    path: string,
    options: { quality: string; bitrate: number; fps: number; resolution: number },
  ): Promise<{ tempFilePath: string }>
  /** Path of a JPEG with a frame from the film's first second; empty when there is none to be had. */
  videoPoster(path: string): Promise<string>
  /** Answers with the path of the new file. */
  saveFile(folder: string, name: string, content: Blob): Promise<string>
  savedFiles?(): Promise<{ filePath: string }[]>
  removeSavedFile?(path: string): Promise<void>
  /** Shows the camera inside `view`, and later what it has recorded. */
  recorder(view: HTMLElement, reports: RecorderReports): Recorder
}

export type RecorderCommand = 'start' | 'pause' | 'resume' | 'finish' | 'retake' | 'dispose'

export interface RecorderStateUpdate {
  /** "idle", "ready", "recording", "paused" or "recorded". */
  status?: string
  /** Pauses don't count. */
  durationMs?: number
  previewReady?: boolean
}

export interface RecorderSavedVideo {
  path: string
  /** Good for this page alone. */
  previewUrl: string
  mimeType: string
  size: number
  durationMs: number
}

/** What the recorder tells its page. */
export interface RecorderReports {
  /** Once, at the beginning. */
  support(detail: { supported: boolean }): void
  state(detail: RecorderStateUpdate): void
  saved(video: RecorderSavedVideo): void
  error(detail: { message: string }): void
  /** The microphone is taken: the film will be silent. */
  fallback(detail: { audioDisabled: true }): void
  /** The longest time is over; the recording ends by itself. */
  limit(): void
}

export interface Recorder {
  send(command: RecorderCommand): void
}
