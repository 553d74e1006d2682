import type { TextPairs } from '../pairs'

/** `{company}` is who runs the service, a setting of the build. */
export const about = {
  sacnQR: ['扫描二维码下载', 'QR 코드를 스캔해 내려받으세요'],
  client: ['客户端', '앱'],
  and: ['和', '및'],
  about: ['关于', '정보'],
  title: ['关于', '정보'],
  appName: ['Kelmo', 'Kelmo'],
  version: ['For App V{version}', 'For App V{version}'],
  intro: [
    'Kelmo 是连接邻里的本地生活平台，由{company}运营。闲置、社区、美食和购物，都在这里。',
    'Kelmo는 이웃을 잇는 동네 생활 서비스로, {company}에서 운영해요. 중고거래, 동네 소식, 맛집예약, 쇼핑을 한곳에서 만나 보세요.',
  ],
  help: ['使用帮助', '사용 도움말'],
  rate: ['给我评分', '평가 및 피드백'],
  privacy: ['隐私政策', '개인정보 처리방침'],
  company: ['服务提供：{company}', '서비스 제공: {company}'],
  copyright: ['© Kelmo 版权所有', '© Kelmo. All rights reserved.'],
  shareSummary: ['连接你我，邻里相伴。', '이웃과 지역 생활을 연결합니다.'],
} satisfies TextPairs
