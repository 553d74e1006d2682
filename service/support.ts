import { dayText, days } from './days'
import { blocksBy, reportsBy, type Report } from './safety'
import { both, inLang, members, number, ok, open, paged, refuse, text } from './wire'
import type { Actions, Call, Names } from './wire'
import { now, stateOf } from './world'

interface Question {
  id: number
  memberId: number
  typeId: number
  content: string
  reply: string
  time: number
}

const questionTypes: { id: number; name: string; intro: Names }[] = [
  {
    id: 1,
    name: both('账号与安全', '계정과 보안'),
    intro: ['密码、头像、屏蔽和举报', '비밀번호, 프로필 사진, 차단과 신고'],
  },
  {
    id: 2,
    name: both('订单与配送', '주문과 배송'),
    intro: ['付款、发货、退换', '결제, 발송, 교환과 환불'],
  },
]

const questions = stateOf(({ startedAt }): Question[] => [
  {
    id: 2,
    memberId: 101,
    typeId: 2,
    content: '包裹显示已到延吉，两天没有动静了。',
    reply: '',
    time: startedAt - 1 * days,
  },
  {
    id: 1,
    memberId: 101,
    typeId: 1,
    content: '头像在哪里换？',
    reply: '<p>打开个人资料，点“更换头像”，选一张照片。</p><p>保存以后，邻居马上就能看到。</p>',
    time: startedAt - 15 * days,
  },
])

const topics = [
  { id: 1, name: both('买卖', '거래') },
  { id: 2, name: both('账号', '계정') },
  { id: 3, name: both('预约与群', '예약과 모임') },
]

const articles: {
  id: number
  topicId: number
  title: string
  summary: Names
  content: Names
  daysOld: number
  views: number
}[] = [
  {
    id: 1,
    topicId: 1,
    title: both('第一次当面交易', '처음 직거래할 때'),
    summary: ['约在哪里，怎么付款', '어디서 만나고 돈은 어떻게 낼까요'],
    content: [
      '约在人多、有灯的地方，比如商场门口。\n先看东西，再付款。\n\n贵重物品最好两个人一起去。',
      '사람이 많고 밝은 곳에서 만나세요.\n물건을 먼저 보고 돈을 내세요.\n\n비싼 물건은 둘이 함께 가는 편이 좋아요.',
    ],
    daysOld: 30,
    views: 812,
  },
  {
    id: 2,
    topicId: 1,
    title: both('东西有问题怎么办', '상품에 문제가 있을 때'),
    summary: ['收货后七天内', '받은 날부터 7일 안에'],
    content: [
      '<h3>三步</h3><ol><li>先拍照，包装别扔</li><li>联系客服，说清订单号和问题</li><li>商家同意后寄回</li></ol><p><strong>生鲜</strong>只退坏掉的部分。</p>',
      '<h3>세 단계</h3><ol><li>먼저 사진을 찍고 포장은 버리지 마세요</li><li>고객센터에 주문번호와 문제를 적어 주세요</li><li>판매자가 동의하면 상품을 돌려보내세요</li></ol><p><strong>신선식품</strong>은 상한 것만 환불돼요.</p>',
    ],
    daysOld: 45,
    views: 365,
  },
  {
    id: 3,
    topicId: 2,
    title: both('修改密码', '비밀번호 바꾸기'),
    summary: ['在个人资料里', '내 프로필에서'],
    content: [
      '打开个人资料，点“修改密码”，先输当前的，再输新的。\n别用生日。客服不会问你的密码，谁问都别说。',
      '내 프로필에서 “비밀번호 변경”을 누르고 지금 비밀번호와 새 비밀번호를 입력하세요.\n생일은 피하세요. 고객센터는 비밀번호를 묻지 않아요. 누구에게도 알려 주지 마세요.',
    ],
    daysOld: 60,
    views: 1204,
  },
  {
    id: 4,
    topicId: 2,
    title: both('不想看到某个人', '어떤 사람의 글을 보고 싶지 않을 때'),
    summary: ['长按卡片就能屏蔽', '카드를 길게 누르면 차단할 수 있어요'],
    content: [
      '长按他的任何一张卡片，点“屏蔽”。\n在“举报与屏蔽”里随时可以解除。',
      '그 사람의 카드를 길게 누르고 “차단”을 누르세요.\n“신고/차단 관리”에서 언제든 풀 수 있어요.',
    ],
    daysOld: 20,
    views: 233,
  },
  {
    id: 5,
    topicId: 3,
    title: both('预约以后去不了', '예약했는데 못 가게 됐을 때'),
    summary: ['越早取消越好', '빨리 취소할수록 좋아요'],
    content: [
      '打开“我的预约”，点“取消预约”。\n店家马上会收到消息，桌子可以留给别人。',
      '“내 예약”에서 “예약 취소”를 누르세요.\n가게에 바로 알림이 가고, 자리를 다른 분께 드릴 수 있어요.',
    ],
    daysOld: 12,
    views: 148,
  },
  {
    id: 6,
    topicId: 3,
    title: both('怎么加入一个群', '모임에 들어가려면'),
    summary: ['有的群要等管理员同意', '관리자가 승인하는 모임도 있어요'],
    content: [
      '打开群的主页，点“加入”。\n需要审核的群，管理员同意后会通知你。',
      '모임 화면에서 “가입”을 누르세요.\n승인이 필요한 모임은 관리자가 승인하면 알려 드려요.',
    ],
    daysOld: 9,
    views: 96,
  },
]

const reportStates: Record<Report['state'], [number: number, ...text: Names]> = {
  open: [1, '处理中', '처리 중'],
  done: [2, '已处理', '처리 완료'],
  withdrawn: [3, '已撤回', '취소됨'],
}

function showReport(call: Call, report: Report) {
  const [state, ...label] = reportStates[report.state]
  return {
    inform_id: report.id,
    // Reports on shop goods would name one; these are about what neighbours write.
    inform_items_id: 0,
    inform_items_name: report.contentTitle,
    inform_content: report.message || report.reason,
    inform_subject_content: report.reason,
    inform_handle_message: report.answer,
    inform_datetime_text: dayText(report.time),
    inform_state: state,
    state_text: inLang(call, ...label),
  }
}

const showArticle = (call: Call, article: (typeof articles)[number]) => ({
  article_id: article.id,
  article_title: article.title,
  article_summary: inLang(call, ...article.summary),
  article_content: inLang(call, ...article.content),
  article_time: dayText(call.world.startedAt - article.daysOld * days),
  article_view: article.views,
  ac_id: article.topicId,
})

export const supportActions: Actions = {
  'member_inform/inform_list': members((call, member) => {
    const wanted = number(call, 'state')
    const rows = reportsBy(call.world, member).filter(
      ({ state }) => !wanted || reportStates[state][0] === wanted,
    )
    return paged(call, 'inform_list', rows, (report) => showReport(call, report))
  }),

  'member_ugc_block/block_list': members((call, member) => {
    // Released blocks have another state, and nobody asks for them.
    const rows = (text(call, 'state') || '1') === '1' ? blocksBy(call.world, member) : []
    return paged(call, 'block_list', rows, (block) => ({
      block_id: block.id,
      target_author_id: block.authorId,
      target_author_name: block.authorName,
      target_content_type: block.contentType,
      target_content_id: block.contentId,
      target_content_title: block.contentTitle,
      reason: block.reason,
      route: block.route,
      created_at: block.time,
    }))
  }),

  'member_mallconsult/type_list': members((call) => ({
    data: {
      type_list: questionTypes.map(({ id, name, intro }) => ({
        mct_id: id,
        mct_name: name,
        mct_introduce: inLang(call, ...intro),
      })),
    },
  })),

  'member_mallconsult/consult_list': members((call, member) => {
    const rows = questions(call.world).filter(({ memberId }) => memberId === member.member_id)
    return paged(call, 'consult_list', rows, (question) => ({
      mc_id: question.id,
      mc_content: question.content,
      mc_reply: question.reply,
      mc_addtime_text: dayText(question.time),
      mct_id: question.typeId,
      mct_name: questionTypes.find(({ id }) => id === question.typeId)?.name ?? '',
      is_reply: Number(Boolean(question.reply)),
    }))
  }),

  'article/index': open(() => ({
    data: topics.map(({ id, name }) => ({ ac_id: id, ac_name: name })),
  })),

  'article/article': open((call) => ({
    data: articles
      .filter(({ topicId }) => topicId === number(call, 'cid'))
      // The text itself comes with the article's own page.
      .map((article) => ({ ...showArticle(call, article), article_content: '' })),
  })),

  'article/show': open((call) => {
    const article = articles.find(({ id }) => id === number(call, 'article_id'))
    return article
      ? { data: showArticle(call, article) }
      : refuse('这篇帮助已经不在了', '이 도움말은 더 이상 없어요')
  }),

  'member_mallconsult/add': members((call, member) => {
    const content = text(call, 'consult_content')
    if (!content) refuse('请输入咨询内容', '문의 내용을 입력해 주세요')
    const all = questions(call.world)
    const id = Math.max(0, ...all.map((question) => question.id)) + 1
    const typeId = number(call, 'type_id')
    all.unshift({ id, memberId: member.member_id, typeId, content, reply: '', time: now() })
    return ok
  }),
}
