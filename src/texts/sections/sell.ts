/*
 * Pairs for offering second-hand goods: `upload` covers pictures and videos, `form` the fields and
 * the sending.
 */
import type { TextPairs } from '../pairs'

/**
 * Choosing a photo, taking one, choosing a video and recording one each have a failure text of
 * their own, so the member learns which step to repeat. `submit`, `submitting` and `submitted`
 * follow one button through its work: before, during and after.
 */
export const sell = {
  title: ['发布闲置', '중고 등록'],
  upload: {
    title: ['图片和视频', '사진·영상'],
    add: ['添加', '추가'],
    selectPhoto: ['从相册选图片', '앨범에서 사진 선택'],
    takePhoto: ['拍照', '사진 찍기'],
    selectVideo: ['从相册选视频', '앨범에서 영상 선택'],
    recordVideo: ['录制视频', '영상 촬영'],
    uploadSelect: ['选择上传方式', '업로드 방법 선택'],
    selectPhotoFailed: ['选择图片失败，请重试', '사진을 선택하지 못했습니다. 다시 시도해 주세요'],
    takePhotoFailed: ['拍照失败，请重试', '사진을 찍지 못했습니다. 다시 시도해 주세요'],
    selectVideoFailed: ['选择视频失败，请重试', '영상을 선택하지 못했습니다. 다시 시도해 주세요'],
    recordVideoFailed: ['录制视频失败，请重试', '영상을 촬영하지 못했습니다. 다시 시도해 주세요'],
  },
  form: {
    title: ['标题', '제목'],
    titlePlaceholder: ['请输入标题', '제목을 입력해 주세요'],
    content: ['内容', '내용'],
    contentPlaceholder: ['说说物品的成色和使用情况', '물품 상태와 사용 기간을 알려 주세요'],
    price: ['价格', '가격'],
    pricePlaceholder: ['请输入价格', '가격을 입력해 주세요'],
    freeShare: ['免费送', '무료나눔'],
    location: ['交易地点', '거래 장소'],
    locationSelect: ['选择交易地点', '거래 장소 선택'],
    submit: ['发布', '등록'],
    submitting: ['发布中', '등록 중'],
    submitted: ['已发布', '등록했습니다'],
    pleaseFillAll: ['请把内容填写完整', '빈칸을 모두 입력해 주세요'],
  },
} satisfies TextPairs
