// @vitest-environment happy-dom
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, defineComponent, h, nextTick, type Component } from 'vue'
import { createTestPlatform, openTestPage } from '../../../tests/support/platform'
import { notes } from '~/config/signals'
import type { UsedThingForm } from '~/data/usedGoods/publishThing'
import { pageContextKey, usePage } from '~/platform/page'
import type { RouteQuery } from '~/platform/router'
import { leaveNote } from '~/platform/store'
import { usedThing } from './kinds/usedThing'
import PublishForm from './PublishForm.vue'
import { rowsOf, type PublishKind } from './publishKind'

interface Note {
  title: string
  text: string
}

/** Draws a form until its test ends: one that is out closes by itself later, and holds taps then. */
function showForm(form: Component, query?: RouteQuery) {
  const { state: page } = openTestPage(usePage, query)
  const place = document.body.appendChild(document.createElement('div'))
  const app = createApp(form).provide(pageContextKey, page)
  app.mount(place)
  onTestFinished(() => app.unmount())
  return place
}

test('a key typed in one row draws no other, however many photos there are', async () => {
  createTestPlatform()
  // Gets an entry each time a field is drawn, its name and value, so it tells which rows were
  // drawn and how often.
  const drawn: string[] = []
  const Field = defineComponent({
    props: { name: { type: String, required: true }, modelValue: { type: String, required: true } },
    emits: ['update:modelValue'],
    setup: (props, { emit }) => {
      // The entry is made inside the render function: `setup` runs once for each instance and
      // would miss a second drawing.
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
    // Reads no field of the form, so a new title gives no reason to ask for the cards again.
    cards: () => [
      { rows: [row('title', Field, { name: 'title' }), row('text', Field, { name: 'text' })] },
    ],
    checks: () => [],
    send: async () => {},
    after: { tell: () => {}, list: 'used' },
  }

  const place = showForm(() => h(PublishForm<Note>, { kind }))
  // `splice(0)` hands over the first drawing and empties the list, so the last check sees only
  // what the tap caused.
  expect(drawn.splice(0)).toEqual(['title', 'text'])
  place.querySelector<HTMLElement>('#title')?.click()
  // Vue draws after the current code has run, so nothing new is in the list before this tick.
  await nextTick()
  expect(drawn).toEqual(['title new'])
})

test('an edit keeps its place while one that was added elsewhere waits', async () => {
  const phone = createTestPlatform()
  await phone.login()
  // Left before the form opens, and with another district than the stored thing has, so the region
  // that is sent tells which of the two won.
  leaveNote(notes.tradePlaceChosen, { id: 'local_1', area_info: '延吉 河南区', detail: '3栋 502' })
  const place = showForm(() => h(PublishForm<UsedThingForm>, { kind: usedThing }), {
    mode: 'edit',
    items_id: '1001',
  })
  // The stored thing arrives later, so the test waits for its text field before it submits.
  await vi.waitFor(() => expect(place.querySelector('textarea')).toBeTruthy())
  await nextTick()
  // Unlike `submit()`, this fires the submit event, which listeners on the form need.
  place.querySelector('form')?.requestSubmit()
  await vi.waitFor(() =>
    expect(phone.service.calls.at(-1)).toMatchObject({
      action: 'member_personal_store/edit_items_basic',
      fields: { region_text: '延吉 北大区' },
    }),
  )
})
