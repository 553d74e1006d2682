/** Not the longest side: a long screenshot would become a strip that nobody can read. */
const mostPixels = 2048 * 1536
/** Smaller files go up quickly as they are. */
const smallEnough = 400_000

/** A photo in a size that travels well; whatever can't be drawn or gets no smaller stays as it is. */
export async function shrinkPhoto(file: File): Promise<File> {
  if (file.size <= smallEnough || file.type === 'image/gif') return file
  try {
    const photo = await createImageBitmap(file)
    const scale = Math.min(1, Math.sqrt(mostPixels / (photo.width * photo.height)))
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(photo.width * scale)
    canvas.height = Math.round(photo.height * scale)
    const drawing = canvas.getContext('2d')
    if (!drawing) return file
    // JPEG knows no transparency: without a ground it would turn black.
    drawing.fillStyle = '#fff'
    drawing.fillRect(0, 0, canvas.width, canvas.height)
    drawing.drawImage(photo, 0, 0, canvas.width, canvas.height)
    photo.close()
    const small = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.85))
    if (!small || small.size >= file.size) return file
    return new File([small], file.name.replace(/\.[^.]*$/, '') + '.jpg', { type: small.type })
  } catch {
    return file
  }
}
