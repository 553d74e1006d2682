// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { createApp, defineComponent, h, nextTick } from 'vue'
import { createTestPlatform, openTestPage } from '../../../tests/support/platform'
import { pageContextKey, usePage } from '~/platform/page'
import PublishForm from './PublishForm.vue'
import { rowsOf, type PublishKind } from './publishKind'

interface Note {
  title: string
  text: string
}

test('a key typed in one row draws no other, however many photos there are', async () => {
  createTestPlatform()
  const drawn: string[] = []
  const Field = defineComponent({
    props: { name: { type: String, required: true }, modelValue: { type: String, required: true } },
    emits: ['update:modelValue'],
    setup: (props, { emit }) => {
      return () => {
        drawn.push(`${props.name} ${props.modelValue}`.trim())
        return h('button', { id: props.name, onClick: () => emit('update:modelValue', 'new') })
      }
    },
  })
  const row = rowsOf<Note>()
  const kind: PublishKind<Note> = {
    name: 'usedThing',
    empty: () => ({ title: '', text: '' }),
    cards: () => [
      { rows: [row('title', Field, { name: 'title' }), row('text', Field, { name: 'text' })] },
    ],
    checks: () => [],
    send: async () => {},
    after: { tell: () => {}, list: 'used' },
  }

  const { state: page } = openTestPage(usePage)
  const place = document.body.appendChild(document.createElement('div'))
  createApp(() => h(PublishForm<Note>, { kind }))
    .provide(pageContextKey, page)
    .mount(place)
  expect(drawn.splice(0)).toEqual(['title', 'text'])
  place.querySelector<HTMLElement>('#title')?.click()
  await nextTick()
  expect(drawn).toEqual(['title new'])
})
