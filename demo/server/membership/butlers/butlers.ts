/*
 * Holds the butlers of the demo and finds them by id or by the person they look after. A person is
 * tied to a butler through `userId`, so changing that field is enough to change what `butlerOf`
 * returns. The list is fixed, and other modules read it directly.
 */
import type { ButlerCard } from '@/domain/membership/businessCard'
import type { Steward } from '@/domain/membership/butler'
import type { Person } from '~demo/server/data/people'
import { BUTLER_ID } from '~demo/server/data/people'
import { picture } from '~demo/server/pictures/address'

export interface Butler extends Steward {
  avatar: string
  phone: string
  intro: string
  experience: string
  homeAddr: string
  /**
   * Name, gender and picture are left out because the butler already has them; the card endpoint
   * adds them when it answers.
   */
  card: Omit<ButlerCard, 'butlerName' | 'gender' | 'avatarUrl'>
}

export const SECOND_BUTLER_ID = 502
const ORGANIZATION = '杭州颐和健康管理中心'

/**
 * Fills both picture fields from one icon, so they can't differ.
 */
function butler(facts: Omit<Butler, 'avatar' | 'headUrl'>, icon: string): Butler {
  return { ...facts, avatar: picture('avatar', icon), headUrl: picture('avatar', icon) }
}

/**
 * Order matters: the home services pick the second butler by position. The second card mixes
 * shapes on purpose of variety: a blank title, a list of files with an empty entry, a single file,
 * and a component without a type.
 */
export const butlers: Butler[] = [
  butler({
    id: BUTLER_ID,
    realname: '周静',
    gender: 2,
    positionName: '高级健康管家',
    phone: '13700000501',
    intro: '高血压和糖尿病的日常管理，老年人的用药指导。',
    experience: '在社区医院做了十二年护士，后来专门上门照看慢性病老人。熟悉血压、血糖的家庭监测，能看懂化验单，也会教家人怎样陪护。目前照看着六十多个家庭，最长的一户已经八年。',
    homeAddr: '杭州市西湖区文三路128号颐和健康文三路店',
    card: { orgName: ORGANIZATION, titles: ['高级健康管家', '主管护师'], expertise: '血压血糖管理', introduction: '有事随时找我，没事也常来聊聊。' },
  }, 'woman-health-worker-light'),
  butler({
    id: SECOND_BUTLER_ID,
    realname: '沈立新',
    gender: 1,
    positionName: '健康管家',
    phone: '13700000502',
    intro: '术后康复、关节养护和居家锻炼。',
    experience: '康复治疗师出身，带过两百多位换了膝关节的老人重新走路。',
    homeAddr: '杭州市滨江区江南大道88号颐和健康江南大道店',
    card: {
      orgName: ORGANIZATION,
      titles: ['康复治疗师', '', '健康管家'],
      expertise: '术后康复、关节养护、居家锻炼',
      introduction: '您好，我是沈立新。康复不靠一时用力，靠每天一点点。我会按您的身体情况安排练习，陪您慢慢走稳。',
      componentList: [
        { type: 'image', fileUrl: ['/mobile/static/products/butler_service.png', ''] },
        { type: 'VIDEO', fileUrl: '/mobile/static/videos/none.mp4' },
        { fileUrl: picture('banner', 'person-in-lotus-position-light', { title: '每天十分钟', subtitle: '坐着也能练的关节操' }) },
      ],
    },
  }, 'man-health-worker-light'),
]

/**
 * Ids from a request may be text, so "502" finds the second butler. A missing id becomes NaN,
 * which equals nothing, and gives undefined.
 */
export const butlerById = (id: unknown) => butlers.find(butler => butler.id === Number(id))
export const butlerOf = (person: Person) => butlerById(person.userId)
