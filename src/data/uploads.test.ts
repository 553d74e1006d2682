/*
 * Checks what is sent along with uploaded files and with a pickup change. The first test needs no
 * platform, as the fields are built from the argument and the clock alone. The others log in on a
 * test platform before they call, because these requests go out for a member.
 */
import { expect, it } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { updatePickupStatus } from './pickup'
import { buildUploadFormData, uploadPensionImage } from './uploads'

it('describes a file with what is known of it', () => {
  // The extension loses its dot and its capitals, and a size of 0 counts as unknown, so no size
  // field is expected.
  const { formData, options } = buildUploadFormData({ ext: '.MP4', size: 0 })
  expect(formData).toEqual({
    upload_file_ext: 'mp4',
    upload_file_name: expect.stringMatching(/^upload_\d+\.mp4$/),
  })
  expect(options).toEqual({ fileExt: 'mp4', fileName: formData.upload_file_name })
  // Without an extension no file name is made up, and the original name is trimmed.
  expect(buildUploadFormData({ originalName: ' IMG_1 ', fileSize: 12 })).toEqual({
    formData: { upload_original_name: 'IMG_1', upload_file_size: '12' },
    options: { fileExt: '', fileName: '' },
  })
})

it('sends a picture for a member, and answers where it lies', async () => {
  const phone = createTestPlatform()
  await phone.login()
  const { data } = await uploadPensionImage('blob:1', { fileExt: 'jpg' })
  expect(data).toMatchObject({ image_url: expect.stringMatching(/^http.*\.jpg$/) })
})

it('moves an item of the pickup service by either form of its fields', async () => {
  const phone = createTestPlatform()
  await phone.login()
  phone.service.next({ action: 'member_pickup/update_status', text: '{"code":0,"data":null}' })
  const media = [{ type: 'image', url: 'a.jpg' }]
  // Mixes both spellings on purpose of the case: `pickupId` beside `current_status`. The absent
  // seller id is sent as '0'.
  const change = { pickupId: 7, current_status: 'picking', memo: '已退回', returnMedia: media }
  expect(await updatePickupStatus(change)).toEqual({})
  expect(phone.service.calls.at(-1)?.fields).toMatchObject({
    pickup_id: '7',
    seller_member_id: '0',
    current_status: 'picking',
    return_memo: '已退回',
    return_media: JSON.stringify(media),
  })
})
