import { blockAuthor, reportContent } from '~/data/safety/actions'
import { hasMemberSession } from '~/common/memberSession'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import { shownWord } from '~/texts/words'
import { safetyWord, type SafetyWords } from './words'

/**
 * Asks why, hides the content and tells the moderators, who file it under the type. Answers whether
 * the member has gone through with it.
 */
export async function askToReport(
  target: unknown,
  type: string,
  { reasons }: Pick<SafetyWords, 'reasons'>,
): Promise<boolean> {
  const index = await platform().feedback.actionSheet(reasons.map(shownWord))
  const reason = reasons[index]
  if (!reason) return false
  const { sent } = await reportContent(target, reason[0], { type })
  const answer = sent ? 'reported' : hasMemberSession() ? 'notSent' : 'guest'
  toast(safetyWord(answer), { ms: 2600 })
  return true
}

const BLOCK_NOTE = 'User blocked this author for abusive or objectionable content'

/** Asks first, then hides everything of this author. Answers whether it did. */
export async function askToBlock(
  target: unknown,
  type: string,
  words: Omit<SafetyWords, 'reasons'>,
): Promise<boolean> {
  const agreed = await platform().feedback.confirm({
    title: shownWord(words.blockTitle),
    text: shownWord(words.blockText),
    confirmText: safetyWord('block'),
    confirmColor: 'var(--danger)',
    cancelText: t('common.cancel'),
  })
  if (!agreed) return false
  blockAuthor(target, words.blockReason)
  await reportContent(target, words.blockNote ?? BLOCK_NOTE, { type })
  toast(shownWord(words.blocked))
  return true
}
