import type { Component } from 'vue'
import type { KindName } from '~/config/kinds'
import type { RouteQuery } from '~/platform/router'

/*
 * One form serves everything that members publish, and a kind is a table for it:
 *
 *   data/<domain>/publish.ts   the record of the form, empty, read from what is stored, and sent
 *   service/<domain>/publish.ts   its twin
 *   kinds/<name>.ts            rows, checks and what follows, as below; `kinds/usedThing.ts` to begin with
 *   rows/                      rows that only publishing has, each with its sheets
 *   the page                   <PublishForm :kind="usedThing" />
 *
 * A row is a component with `v-model` over one field of the record, whatever the field holds: a title,
 * a price with its switches, nine photos. It gives a new value and never changes the old one. `cards`
 * and `checks` are asked anew when a field that they read changes, or the language: write bare texts
 * and conditions, as in a template.
 */

export interface PublishKind<Form extends object> {
  name: KindName
  /** A new post. */
  empty(query: RouteQuery): Form
  /** What is known of the member, where a new post has nothing yet: they may log in only later. */
  fill?(form: Form): Partial<Form>
  /** Where the form also changes what is there. */
  edit?: {
    title(): string
    /** What the button says, where it isn't that of a new post. */
    action?(): string
    read(query: RouteQuery): Promise<Form>
  }
  /** Where "submit" and "submitting" stand for a button with words of its own. */
  buttonTexts?: string
  /** In the order of the screen. */
  cards(form: Form): readonly Card<Form>[]
  /** In the order of their messages: the first that is wrong is said aloud. */
  checks(form: Form): readonly Check[]
  /** Answers with the new post where others must know it. */
  send(form: Form): Promise<Published | void>
  after: AfterPublishing<Form>
}

export interface Published {
  id: number
}

export interface AfterPublishing<Form> {
  /** Tells the pages that show such things, also when the form has been left meanwhile. */
  tell(published: Published | void, form: Form): void
  /** Where a new post leads: a tab, or a page that may lie below the form. An edit goes back. */
  tab?: string
  page?(form: Form): string
  /** Which list of one's own content shows it. */
  list: 'used' | 'pension' | 'agriculture' | 'lesson' | 'community'
}

/** What belongs together, on one ground. Two rows in brackets share a line. */
export interface Card<Form> {
  title?: string
  hint?: string
  rows: readonly (Row<Form> | readonly [Row<Form>, Row<Form>])[]
}

export interface Row<Form> {
  field: keyof Form & string
  component: Component
  props: Readonly<Record<string, unknown>>
}

export interface Check {
  /** The row that is marked; "pickup.phone" is a field inside a row, which finds it in `messages`. */
  row: string
  wrong: boolean
  text: string
  /** What the row itself says, where `text` speaks of several. */
  note?: string
}

type PropsOf<Widget> = Widget extends new (...args: never) => { $props: infer Props }
  ? Props
  : Widget extends (props: infer Props, ...rest: never) => unknown
    ? Props
    : never
type OwnProps<Widget> = Omit<
  PropsOf<Widget>,
  'modelValue' | 'onUpdate:modelValue' | 'message' | 'messages'
>
type Taking<Value, Widget> =
  PropsOf<Widget> extends { modelValue: infer Model }
    ? Value extends Model
      ? Widget
      : never
    : never

/** `const row = rowsOf<CarForm>()`, then `row('title', TextField, { label })`: types fit together. */
export const rowsOf =
  <Form extends object>() =>
  <Name extends keyof Form & string, Widget>(
    field: Name,
    component: Widget & Taking<Form[Name], Widget>,
    props: OwnProps<Widget>,
  ): Row<Form> => ({ field, component: component as Component, props: { ...props } })
