import { toast } from '~/platform/feedback'
import type { Media } from '~/platform/media'
import { translateText } from '~/texts/translate'
import { openDialog } from '../feedback/dialogs'
import { fileUrl, keepFile } from './files'
import { pickFiles } from './picker'
import { shrinkPhoto } from './shrink'

async function view(addresses: readonly string[], start: number) {
  const { default: ImageViewer } = await import('./ImageViewer.vue')
  await openDialog(ImageViewer, { addresses: addresses.map(fileUrl), start }, undefined)
}

export const browserMedia: Media = {
  async pickImages({ count, sources = ['album', 'camera'], compressed = true }) {
    const camera = !sources.includes('album')
    const picked = await pickFiles({ accept: 'image/*', multiple: count > 1, camera })
    // Browsers don't know how many may be picked.
    const photos = picked.slice(0, count)
    if (!compressed) return photos.map(keepFile)
    return (await Promise.all(photos.map(shrinkPhoto))).map(keepFile)
  },
  viewImages(addresses, current) {
    const start = typeof current === 'number' ? current : addresses.indexOf(current)
    view(addresses, Math.max(0, start)).catch(() => toast(translateText('common.failed')))
  },
  fileUrl,
  async imageInfo(address) {
    const image = new Image()
    image.src = fileUrl(address)
    await image.decode()
    return { width: image.naturalWidth, height: image.naturalHeight, orientation: 'up' }
  },
}
