import type { ProduceFormItem } from '~/data/produce/publish'
import { t } from '~/texts/translate'

export const productText = (name: string, params = {}) => t(`agriculture.publish.${name}`, params)

/** A picture is optional, but one that is on its way belongs to this product. */
export function wrongProduct({ itemName, picture, price, unitText }: ProduceFormItem): string {
  if (picture.isUploading) return t('publish.form.uploadPending')
  return itemName && unitText && Number(price) > 0 ? '' : productText('produceInvalid')
}
