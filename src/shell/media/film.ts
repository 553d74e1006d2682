/** Some films never answer: no browser knows every camera's format. */
const PATIENCE = 8000

/** Opens a film without showing it, as long as `read` needs it. Rejects when it can't be played. */
export async function withFilm<T>(
  address: string,
  read: (film: HTMLVideoElement) => Promise<T> | T,
): Promise<T> {
  const film = document.createElement('video')
  Object.assign(film, { muted: true, playsInline: true, preload: 'auto' })
  try {
    // Phones that save data load no picture before somebody asks for one.
    const loaded = happens(film, 'loadedmetadata')
    film.src = address
    film.load()
    await loaded
    return await read(film)
  } finally {
    film.removeAttribute('src')
    film.load()
  }
}

function happens(film: HTMLVideoElement, event: 'loadedmetadata' | 'seeked'): Promise<void> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(reject, PATIENCE)
    const end = (settle: () => void) => () => {
      clearTimeout(timer)
      settle()
    }
    film.addEventListener(event, end(resolve), { once: true })
    film.addEventListener('error', end(reject), { once: true })
  })
}

/** A frame from the film's first second. The very first one is often black. */
export async function frameOf(film: HTMLVideoElement): Promise<Blob | null> {
  const { duration, videoWidth, videoHeight } = film
  const sought = happens(film, 'seeked')
  film.currentTime = Number.isFinite(duration) ? Math.min(1, duration / 2) : 0.2
  await sought
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width: videoWidth, height: videoHeight })
  canvas.getContext('2d')?.drawImage(film, 0, 0)
  return new Promise((done) => canvas.toBlob(done, 'image/jpeg', 0.92))
}
