// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { createTestPlatform } from '../../../../tests/support/platform'
import type { UsedPrice } from '~/data/usedGoods/publish'
import PriceSwitches from './PriceSwitches.vue'

test('a thing is given away or open to offers, never both', async () => {
  createTestPlatform()
  const price = ref<UsedPrice>({ amount: '80', isFree: false, isNegotiable: false })
  const place = document.body.appendChild(document.createElement('div'))
  createApp(() =>
    h(PriceSwitches, {
      canBeFree: true,
      modelValue: price.value,
      'onUpdate:modelValue': (next: UsedPrice) => (price.value = next),
    }),
  ).mount(place)
  async function turn(name: 'free' | 'negotiable') {
    // Found by position: the input for giving away must come first, the one for offers second.
    const [free, negotiable] = place.querySelectorAll('input')
    const control = name === 'free' ? free : negotiable
    control?.click()
    // The click has changed `price`, but the component gets its new `modelValue` with the next
    // render; a click before that would start from the old one.
    await nextTick()
    const { amount, isFree, isNegotiable } = price.value
    return [amount, isFree, isNegotiable]
  }
  // Offers leave the 80 alone; giving away makes it 0 and ends the offers. Going back to offers
  // keeps that 0, while turning free off empties the amount.
  expect(await turn('negotiable')).toEqual(['80', false, true])
  expect(await turn('free')).toEqual(['0', true, false])
  expect(await turn('negotiable')).toEqual(['0', false, true])
  expect(await turn('free')).toEqual(['0', true, false])
  expect(await turn('free')).toEqual(['', false, false])
})
