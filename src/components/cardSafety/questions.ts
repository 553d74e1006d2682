import { blockAuthor, reportContent } from '~/data/safety/actions'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { reportNotSent, type SafetyWords } from './words'

/** Asks why, hides the content and tells the moderators. */
export async function askToReport(target: unknown, kind: string, words: SafetyWords) {
  const { reasons } = words
  const index = await platform().feedback.actionSheet(reasons)
  if (index < 0) return
  const reason = reasons[index] ?? reasons[0]
  const { sent } = await reportContent(target, reason, { type: `${kind}_report` })
  toast(sent ? '举报已提交，管理员将在24小时内处理' : reportNotSent(), { ms: 2600 })
}

/** Asks first, then hides everything of this author. */
export async function askToBlock(target: unknown, kind: string, words: SafetyWords) {
  const agreed = await platform().feedback.confirm({
    title: words.blockTitle,
    text: words.blockText,
    confirmText: '屏蔽',
    cancelText: '取消',
  })
  if (!agreed) return
  blockAuthor(target, words.blockReason)
  const reason = 'User blocked this author for abusive or objectionable content'
  await reportContent(target, reason, { type: `${kind}_block` })
  toast(words.blocked)
}
