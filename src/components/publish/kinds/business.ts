/*
 * Builds the form for a business from the shared community pieces, adding a category, phone,
 * working time and a detailed address. The row names used in `cards` come back in `checks`, so
 * that a complaint lands on the row that caused it.
 */
import TextField from '~/components/form/TextField.vue'
import { emptyBusiness, sendBusiness, type BusinessForm } from '~/data/community/publish'
import { needed } from '../checks'
import { rowsOf, type PublishKind } from '../publishKind'
import {
  addressCard,
  coverRow,
  firstChecks,
  lastChecks,
  named,
  onCommunityTab,
  published,
  text,
  topicRow,
  writtenRows,
} from './community'

const row = rowsOf<BusinessForm>()
/**
 * Each code needs its own text under `businessCategories`, as `cards` looks up a name for every
 * one.
 */
const codes = ['cleaning', 'company', 'food', 'education', 'repair', 'beauty', 'life']

export const business: PublishKind<BusinessForm> = {
  name: 'business',
  empty: emptyBusiness,
  cards: () => [
    { hint: text('hint'), rows: [coverRow('business'), ...writtenRows()] },
    {
      rows: [
        topicRow(
          'businessCategory',
          'business_category',
          codes.map((code) => ({ code, name: text(`businessCategories.${code}`) })),
        ),
        [
          row('phone', TextField, named('phone')),
          row('workingTime', TextField, named('workingTime')),
        ],
      ],
    },
    addressCard(),
  ],
  // The keys of the extra texts are row names: a banned word in `phone` is reported at the `phone`
  // row.
  checks: (form) => [
    ...firstChecks(form),
    needed('topic', form.topic.code, text('businessCategoryRequired')),
    ...lastChecks(form, {
      detailAddress: form.detailAddress,
      phone: form.phone,
      workingTime: form.workingTime,
    }),
  ],
  send: (form) => published(sendBusiness(form)),
  after: onCommunityTab('business', 'business'),
}
