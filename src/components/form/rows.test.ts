// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { createApp, h, nextTick, reactive, ref, type Component } from 'vue'
import ChipField from './ChipField.vue'
import CountField from './CountField.vue'
import StarsField from './StarsField.vue'

/**
 * Mounts a row as a parent with v-model would: the ref feeds modelValue, and each emitted value is
 * written back into it. The props are spread inside the render function, so a reactive object
 * passed as props renders the row anew when it changes.
 */
function show<Value>(row: Component, start: Value, props: object) {
  const value = ref(start)
  const place = document.createElement('div')
  const update = (next: Value) => void (value.value = next as typeof value.value)
  createApp(() =>
    h(row, { label: 'Row', ...props, modelValue: value.value, 'onUpdate:modelValue': update }),
  ).mount(place)
  const find = <Kind extends HTMLElement>(selector: string) => place.querySelector(selector) as Kind
  return { value, find }
}

test('a count can be typed anew, and never leaves its bounds', async () => {
  const { value, find } = show(CountField, 1, { max: 8 })
  const field = find<HTMLInputElement>('input')
  async function type(text: string) {
    field.value = text
    field.dispatchEvent(new Event('input'))
    await nextTick()
    return [field.value, value.value]
  }
  // The emptied field stays empty, though the model still holds 1.
  expect(await type('')).toEqual(['', 1])
  expect(await type('3')).toEqual(['3', 3])
  // The text keeps its half while the model gets the whole number, 2.
  expect(await type('2.5')).toEqual(['2.5', 2])
  // A full-width digit counts as 5, and the field is rewritten with the plain one.
  expect(await type('５')).toEqual(['5', 5])
  expect(await type('30 people')).toEqual(['8', 8])
  expect(find<HTMLButtonElement>('button:last-child').disabled).toBe(true)

  await type('')
  // Leaving the field brings back 8, the last count, and not the 1 it began with.
  field.dispatchEvent(new Event('blur'))
  await nextTick()
  expect(field.value).toBe('8')
})

test('a count that is cut to a new limit reads so', async () => {
  const props = reactive({ max: 8 })
  const { value, find } = show(CountField, 4, props)
  // Both change before the tick, so the row gets its new limit and its new value in one render.
  props.max = 1
  value.value = 1
  await nextTick()
  expect(find<HTMLInputElement>('input').value).toBe('1')
})

test('an emptied stock is none left', async () => {
  const { value, find } = show(CountField, 50, { min: 0 })
  const field = find<HTMLInputElement>('input')
  field.value = ''
  field.dispatchEvent(new Event('input'))
  await nextTick()
  // With 0 allowed, an emptied field means 0 at once; its text follows only on blur.
  expect([field.value, value.value]).toEqual(['', 0])
  field.dispatchEvent(new Event('blur'))
  await nextTick()
  expect(field.value).toBe('0')
})

test('chips choose one, or several in the order of the taps', async () => {
  const items = ['a', 'b', 'c'].map((key) => ({ key, name: key }))
  const one = show(ChipField, 'a', { items })
  one.find('button:nth-child(2)').click()
  expect(one.value.value).toBe('b')

  const several = show(ChipField, ['c'], { items })
  // From c the taps lead to c b, then c b a; the third takes c out again. The tick lets each tap
  // see the result of the one before.
  for (const place of [2, 1, 3]) {
    several.find(`button:nth-child(${place})`).click()
    await nextTick()
  }
  expect(several.value.value).toEqual(['b', 'a'])
})

// Five stars on 200 points are 40 points each, so 140 is 3.5, or 4 in whole steps. Left of the row
// the lowest rating counts, not 0.
test.each([
  [{ half: true }, 140, 3.5],
  [{ half: false }, 140, 4],
  [{ half: true }, -20, 0.5],
])('a tap on stars %o at %i of 200 points gives %d', (props, clientX, rating) => {
  const { value, find } = show(StarsField, 0, props)
  const stars = find('[role="slider"]')
  // happy-dom lays nothing out, so the width that turns clientX into a rating is given here.
  stars.getBoundingClientRect = () => new DOMRect(0, 0, 200, 44)
  stars.dispatchEvent(new PointerEvent('pointerdown', { clientX, isPrimary: true }))
  expect(value.value).toBe(rating)

  // The page scrolls with this finger.
  stars.dispatchEvent(new PointerEvent('pointercancel', { isPrimary: true }))
  // The rating from before the touch is back.
  expect(value.value).toBe(0)
})
