// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { createApp, h, nextTick, reactive, shallowRef } from 'vue'
import { createTestPlatform, openTestPage } from '../../tests/support/platform'
import { pageContextKey, pageRootKey, usePage } from '~/platform/page'
import Layer from './Layer.vue'

test('the page is out of reach until its last layer has gone, whichever way that goes', async () => {
  createTestPlatform()
  const ground = document.createElement('section')
  ground.append(document.createElement('main'))
  const layers = reactive({ lower: 'closed', upper: 'closed' })
  const { state: page } = openTestPage(usePage)
  createApp(() =>
    Object.entries(layers).map(
      ([id, now]) => now !== 'unmounted' && h(Layer, { key: id, id, open: now === 'open' }),
    ),
  )
    .provide(pageContextKey, page)
    .provide(pageRootKey, shallowRef(ground))
    .mount(document.createElement('div'))

  // The rows share one mounted app, so each starts from the state that the row before has left.
  // The third closes the upper layer over an open lower one, which must come back into reach.
  for (const [lower, upper, reached] of [
    ['open', 'closed', 'lower'],
    ['open', 'open', 'upper'],
    ['open', 'closed', 'lower'],
    ['closed', 'closed', 'main'],
    ['open', 'open', 'upper'],
    ['closed', 'open', 'upper'],
    ['closed', 'unmounted', 'main'],
    ['open', 'open', 'upper'],
    ['unmounted', 'unmounted', 'main'],
  ] as const) {
    // Both layers change in one go, so a row can close one and open the other in the same update.
    Object.assign(layers, { lower, upper })
    await nextTick()
    // A layer that is still fading out doesn't count. `main` has no id and is told by its tag
    // name.
    const found = ground.querySelector(':scope > :not([inert], .layer-leave-active)')
    expect(found?.id || found?.localName).toBe(reached)
  }
})
