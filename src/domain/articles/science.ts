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
