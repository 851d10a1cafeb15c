export interface ChiefExpert {
  id: number
  name: string
  /** The title, such as 主任医师. */
  position: string
  /** The professional background. */
  job: string
  imageUrl: string
  /** The whole introduction, as one picture. */
  infoPhotoUrl: string
}

export interface ScienceClassify {
  classifyId?: number
  classifyName: string
}

export const ArticleKind = { text: 1, link: 2, video: 3 } as const

export interface ScienceArticle {
  id?: number
  name?: string
  /** An `ArticleKind`. Every number that is neither a text nor a video is a link. */
  bannerType: number
  /** The picture in lists. */
  bannerUrl?: string | null
  classifyName?: string
  /** HTML; for a link, its address. */
  content: string
  videoUrl?: string
  /** What a video shows before it plays. */
  coverUrl?: string
  orgId?: number
  orgName?: string
  time?: string
}

export const isVideo = (article: ScienceArticle) => article.bannerType === ArticleKind.video
export const isLink = (article: ScienceArticle) => article.bannerType !== ArticleKind.text && !isVideo(article)

/** Its lines, broken where the editor put a "<br>", without the gap of a paragraph. */
export const articleBodyOf = ({ content }: ScienceArticle) => (content ?? '').replace(/<br\s*(?:\/\s*)?>/gi, '<p style="margin:0"></p>')

/** The article's id in a record that was cut off on its way; its quotes and colon may still be encoded. */
export const articleIdIn = (text: string) => text.match(/(?:"|%22)id(?:"|%22)\s*(?::|%3A)\s*(?:"|%22)?([^\s",}%]+)/i)?.[1]
