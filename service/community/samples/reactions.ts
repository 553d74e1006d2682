/*
 * Supplies the likes, scores and comments that a world has from its start. The state in
 * reactions.ts is built from them, and later calls add to the same lists. Times are counted back
 * from the start, so the samples look equally old whenever the service is started.
 */
import { days, hours, minutes } from '../../days'
import type { Reactions } from '../reactions'

/**
 * These rows skip the checks of the handlers, so they must keep the same rules by hand: one like
 * and one score per member and target, and scores from 0.5 to 5 in half steps. The order of
 * comments matters, as their position becomes their number: one inserted in the middle renumbers
 * those after it. Rows for a cafe that belongs to a meeting have to name the meeting, since that
 * is where they are looked up.
 */
export const sampleReactions = (start: number): Reactions => ({
  likes: [
    { target: 'life:24', memberId: 101, time: start - 20 * days },
    { target: 'meeting:21', memberId: 101, time: start - 30 * minutes },
    { target: 'cafe:31', memberId: 101, time: start - 4 * days },
    { target: 'post:42', memberId: 101, time: start - 5 * hours },
    { target: 'life:12', memberId: 101, time: start - 90 * minutes },
    { target: 'life:13', memberId: 102, time: start - 4 * hours },
    { target: 'life:24', memberId: 103, time: start - 19 * days },
    { target: 'cafe:7', memberId: 105, time: start - 20 * hours },
  ],
  scores: [
    { target: 'life:24', memberId: 103, time: start - 19 * days, score: 5 },
    { target: 'life:24', memberId: 102, time: start - 18 * days, score: 4.5 },
    { target: 'meeting:8', memberId: 101, time: start - 12 * days, score: 5 },
    { target: 'cafe:7', memberId: 103, time: start - 20 * hours, score: 4 },
  ],
  comments: [
    {
      target: 'life:24',
      memberId: 102,
      content: '거기 누룽지 진짜 맛있어요. 평일 점심이 한가합니다.',
      time: start - 20 * days,
    },
    {
      target: 'life:24',
      memberId: 103,
      content: '上周去了，确实要排队，不过上菜快。',
      time: start - 12 * days,
    },
    {
      target: 'life:24',
      memberId: 105,
      content: '小菜里的桔梗好吃，可以单买。',
      time: start - 11 * days,
    },
    {
      target: 'life:13',
      memberId: 103,
      content: '好像是二单元老李家的，我晚上去敲门问问。',
      time: start - 4 * hours,
    },
    {
      target: 'life:13',
      memberId: 104,
      content: '고양이 사료 남는 거 있어요. 필요하시면 드릴게요.',
      time: start - 3 * hours,
    },
    {
      target: 'life:16',
      memberId: 105,
      content: '我认识一个，干活干净，电话私信你。先把总阀关了。',
      time: start - 19 * hours,
    },
    {
      target: 'life:12',
      memberId: 105,
      content: '铁南这边也积了三厘米，骑车的都推着走吧。',
      time: start - 80 * minutes,
    },
    {
      target: 'meeting:21',
      memberId: 101,
      content: '我带女儿去，她走得慢，没关系吧？',
      time: start - 40 * minutes,
    },
    {
      target: 'meeting:21',
      memberId: 103,
      content: '没关系，就是为走得慢的人办的。',
      time: start - 35 * minutes,
    },
    {
      target: 'meeting:7',
      memberId: 104,
      content: '저도 갈게요. 기타는 있는데 노래는 못해요.',
      time: start - 25 * days,
    },
    {
      target: 'cafe:7',
      memberId: 103,
      content: '下次能不能选个有厕所的营地？',
      time: start - 22 * hours,
    },
    {
      target: 'post:42',
      memberId: 102,
      content: '사진 너무 좋아요. 침낭은 어디 거 쓰셨어요?',
      time: start - 5 * hours,
    },
  ],
})
