/*
 * Holds the state of the page where a member takes back blocks and reports. Whenever the page
 * shows, it reads the phone's lists and fetches the backend's, and the computed rows follow from
 * both. A release goes to the backend, then to the phone, and then loads everything again;
 * restoring a report touches the phone alone. Both ask the member first and tell the home feed of
 * the change.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useLatest } from '~/common/loader'
import { ensureLoggedIn } from '~/common/loginGuard'
import { useMemberAction } from '~/common/memberAction'
import { hasMemberSession } from '~/common/memberSession'
import { safetyPage } from '~/common/routes'
import { tellChange } from '~/common/tellChange'
import { restoreReport, unblockAuthor } from '~/data/safety/actions'
import { readBlockedAuthors, readModerationReports } from '~/data/safety/lists'
import { fetchServerBlocks, fetchServerReports, releaseBlock } from '~/data/safety/server'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow } from '~/platform/page'
import { t } from '~/texts/translate'
import { blockEntries, reportEntries, type BlockEntry, type ReportEntry } from './entries'

const text = (name: string) => t(`mine.safety.${name}`)

export type SafetyTab = 'blocks' | 'reports'

/** Whom the member has blocked and what was reported, on this phone and at the backend. */
export function useSafety() {
  const tab = ref<SafetyTab>('blocks')
  const localBlocks = shallowRef(readBlockedAuthors())
  const localReports = shallowRef(readModerationReports())
  // A guest gets an empty list instead of a request, so the phone's own entries still show without
  // an error.
  const blocks = useLatest(async () => (hasMemberSession() ? fetchServerBlocks() : []))
  const reports = useLatest(async () => (hasMemberSession() ? fetchServerReports() : []))
  const { run, isBusy } = useMemberAction(safetyPage({}))
  const anybody = { forGuests: true }

  // The refs hold what was read last and don't follow the store: after a change there, the rows
  // stay old until this runs.
  function readLocal() {
    localBlocks.value = readBlockedAuthors()
    localReports.value = readModerationReports()
  }
  // The phone's entries are up to date at once, while the two requests are still under way.
  const load = () => {
    readLocal()
    return Promise.all([blocks.load(), reports.load()])
  }

  onPageLoad(({ mode }) => {
    if (mode === 'reports') tab.value = 'reports'
  })
  // This starts the first load too; nothing else does.
  onPageShow(() => void load())

  const ask = (title: string, content: string) =>
    platform().feedback.confirm({
      title: text(title),
      text: text(content),
      confirmText: t('common.confirm'),
      cancelText: t('common.cancel'),
    })

  return reactive({
    tab,
    load,
    // A guest is sent to log in first, and nothing is loaded then.
    retry: () => ensureLoggedIn(safetyPage({})) && void load(),
    blocks: computed(() => blockEntries(blocks.data.value ?? [], localBlocks.value)),
    blocksState: blocks.state,
    reports: computed(() => reportEntries(reports.data.value ?? [], localReports.value)),
    reportsState: reports.state,
    isBusy,

    /** The backend first: what it keeps would be back with the next load. */
    unblock: ({ key, blockId, target }: BlockEntry) =>
      run(
        key,
        async () => {
          if (!(await ask('unblockTitle', 'unblockContent'))) return
          // Id 0 means that the backend has nothing to release. If the release fails, the lines
          // below don't run: the phone keeps its block and no success is told.
          if (blockId) await releaseBlock(blockId)
          // Needed for a server row as well: the phone's own copy was hidden behind it and would
          // turn up as a local row after the load.
          unblockAuthor(target)
          tellChange('homeFeedChanged')
          toast(text('unblocked'))
          await load()
        },
        { ...anybody, renew: load },
      ),
    restore: ({ key, local }: ReportEntry) =>
      run(
        key,
        async () => {
          // A report from the backend has no `local` and ends here, before the question.
          if (!local || !(await ask('restoreTitle', 'restoreContentText'))) return
          restoreReport(local)
          tellChange('homeFeedChanged')
          toast(text('restored'))
          // The backend has heard nothing of this, so there is nothing to fetch.
          readLocal()
        },
        anybody,
      ),
  })
}
