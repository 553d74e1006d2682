/*
 * Answers the calls for the page of one life post, cafe article, business, demand video or news
 * video. Each action takes a number from the call, finds the record and returns it under the field
 * names that clients read. The three community pages first raise the views of the stored entry, so
 * the answers built from it already count this visit. Life posts and articles share one builder,
 * and each page adds its own fields beside it.
 */
import { pictureUrl } from '../files'
import { memberById } from '../members'
import { person, storedPersonName } from '../people'
import { number, open, type Actions, type Call } from '../wire'
import { className } from './categories'
import { findEntry, type Article, type LifePost } from './entries'
import { showRated } from './reactions'
import { showMedia } from './show'
import { findVideo } from './videos'

/**
 * A writer who can't be found leaves the author empty and the person fields out, and the post
 * still shows. The two spreads stand last, so their fields win over any of the same name above.
 * With nobody signed in the comparison is against undefined, which gives can_edit 0.
 */
function showArticle(call: Call, entry: Article | LifePost) {
  const writer = memberById(call.world, entry.memberId)
  const { images, video_sources } = showMedia(call, entry)
  return {
    article_id: entry.id,
    article_title: entry.title,
    article_content: entry.body,
    article_author: writer ? storedPersonName(writer) : '',
    article_origin: entry.region,
    article_click: entry.views,
    article_images: images,
    video_sources,
    can_edit: Number(entry.memberId === call.member?.member_id),
    ...showRated(call, entry),
    ...(writer && person(call, writer)),
  }
}

/** What the pages of single posts show. */
export const detailActions: Actions = {
  'neighborhood_hub/life_detail': open((call) => {
    const post = findEntry(call.world, 'life', number(call, 'article_id'))
    // The lookup hands out the stored object, so the new number lasts for later calls. It must
    // rise before showArticle reads it: 9 stored views are shown as 10.
    post.views += 1
    const class_name = className(call, post.classId)
    return { data: { article_info: { ...showArticle(call, post), class_name } } }
  }),

  'community_hub/article_detail': open((call) => {
    const article = findEntry(call.world, 'article', number(call, 'article_id'))
    // Looked up before the view is counted: an article whose cafe is gone is refused with its
    // views unchanged.
    const cafe = findEntry(call.world, 'cafe', article.cafeId)
    article.views += 1
    return {
      data: {
        article_info: {
          ...showArticle(call, article),
          cafe_id: cafe.id,
          cafe_name: cafe.title,
          post_type: 'normal',
        },
      },
    }
  }),

  'neighborhood_hub/business_detail': open((call) => {
    const business = findEntry(call.world, 'business', number(call, 'store_id'))
    // An unknown owner is no reason to refuse. The business is then shown without the person
    // fields.
    const owner = memberById(call.world, business.memberId)
    business.views += 1
    return {
      data: {
        business_info: {
          store_id: business.id,
          title: business.title,
          desc: business.body,
          place: business.region,
          address: business.address,
          cover: pictureUrl(call, business.pictures[0] ?? ''),
          member_count: 0,
          working_time: business.hours,
          phone: business.phone,
          ...(owner && person(call, owner)),
        },
      },
    }
  }),

  'demand/demand_info': open((call) => {
    const video = findVideo(number(call, 'video_id'), 'demand')
    return {
      data: {
        demand_info: {
          video_id: video.id,
          movie_title: video.title,
          promote_text: video.text,
          page_view: video.views,
          promote_image_url: pictureUrl(call, video.picture),
          store_info: {
            store_name: video.store,
            store_avatar: '',
            store_workingtime: video.hours,
            store_phone: video.phone,
          },
        },
      },
    }
  }),

  'news/news_info': open((call) => {
    const video = findVideo(number(call, 'video_id'), 'news')
    // Used twice below, as the picture of the news and as the second block of its body.
    const image = pictureUrl(call, video.picture)
    return {
      data: {
        news_info: {
          video_id: video.id,
          news_name: video.title,
          promote_text: video.text,
          page_view: video.views,
          news_pic: image,
          mobile_body: [
            { type: 'text', value: video.text },
            { type: 'image', value: image },
          ],
          member_name: video.store,
        },
      },
    }
  }),
}
