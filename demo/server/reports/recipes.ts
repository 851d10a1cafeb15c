// What the reports advise to cook.
import type { FoodDetail } from '@/domain/reports/healthAdvice'
import { prose } from '../data/prose'
import { picture } from '../pictures/address'

/**
 * What a list of advice needs to show a dish, on top of the details that open from it.
 */
interface Recipe extends FoodDetail {
  id: number
  name: string
  imageUrl: string
}

/**
 * The steps are written in the light markup that prose understands: lines with a plus become list
 * items, and the line with an angle bracket holds the closing tip. The icon only names the cover
 * picture.
 */
function recipe(id: number, name: string, icon: string, benefitText: string, ingredientText: string, steps: string): Recipe {
  return { id, name, imageUrl: picture('cover', icon), benefitText, ingredientText, cookingStepText: prose(steps) }
}

/**
 * The detail route finds a recipe by its id, not by its key, and takes the first match, so ids
 * must be unique. A type annotation with plain string keys here would cost RecipeName its exact
 * names.
 */
export const recipes = {
  celeryPorridge: recipe(1, '芹菜粥', 'leafy-green', '平肝清热，钾和膳食纤维丰富，适合血压偏高的人当早餐。', '芹菜100克、大米60克、清水800毫升', `
    + 芹菜连叶洗净，切成小丁。
    + 大米加水，大火煮开后转小火煮30分钟。
    + 放入芹菜丁，再煮5分钟。
    > 不加盐，想有味道可以滴两滴香油。`),
  blackFungusSalad: recipe(2, '凉拌木耳洋葱', 'onion', '清爽不油腻，膳食纤维能减少油脂的吸收。', '干木耳15克、紫洋葱半个、香醋10毫升、橄榄油5毫升', `
    + 木耳用冷水泡2小时，煮3分钟后过凉水。
    + 洋葱切丝，用凉开水泡5分钟去辣味。
    + 两样拌匀，淋上香醋和橄榄油。
    > 泡发的木耳当天吃完，过夜的要扔掉。`),
  winterMelonSoup: recipe(3, '冬瓜薏米汤', 'pot-of-food', '清热利湿、嘌呤低，帮助身体多喝水、多排尿。', '冬瓜300克、薏米40克、姜2片、清水1500毫升', `
    + 薏米提前泡3小时。
    + 薏米和姜片加水，小火煮40分钟。
    + 冬瓜带皮切块放入，再煮15分钟。
    > 不要用肉汤做底，盐放平时的一半。`),
  bitterMelon: recipe(4, '清炒苦瓜', 'cucumber', '热量低、升糖慢，搭配杂粮饭吃更平稳。', '苦瓜1根、蒜2瓣、植物油8毫升、盐1克', `
    + 苦瓜去瓤切薄片，开水焯1分钟，可以去掉一些苦味。
    + 蒜末炒香，放入苦瓜大火炒2分钟。
    + 出锅前放盐。
    > 胃寒、容易拉肚子的人少吃。`),
  lilyPorridge: recipe(5, '百合莲子小米粥', 'bowl-with-spoon', '养心安神，睡不踏实的人可以当晚餐。', '小米60克、干百合10克、去芯莲子15克、清水900毫升', `
    + 百合和莲子泡1小时。
    + 莲子加水煮20分钟。
    + 放入小米和百合，小火再煮25分钟。
    > 睡前两小时吃完，不要加糖。`),
  pearSoup: recipe(6, '银耳雪梨汤', 'pear', '润肺生津，干燥的季节喝最舒服。', '雪梨1个、银耳半朵、枸杞10粒、清水1000毫升', `
    + 银耳泡发，撕成小朵。
    + 银耳加水小火煮1小时。
    + 雪梨切块放入，再煮20分钟，最后撒枸杞。
    > 血糖偏高的人不加冰糖，只吃小半碗。`),
  steamedFish: recipe(7, '清蒸鲈鱼', 'fish', '优质蛋白容易消化，油脂少，帮助保持肌肉。', '鲈鱼1条（约400克）、姜4片、葱2根、低盐酱油10毫升', `
    + 鱼洗净，两面各划两刀，铺上姜片。
    + 水开后放入蒸锅，大火蒸8分钟，关火焖2分钟。
    + 倒掉盘里的汤汁，铺葱丝，淋酱油。
    > 尿酸偏高的时候，一次不超过手掌大的一块。`),
  yamPorridge: recipe(8, '山药南瓜羹', 'steaming-bowl', '健脾养胃，软糯好消化，适合牙口不好的老人。', '山药150克、南瓜100克、清水500毫升', `
    + 山药戴手套去皮，和南瓜一起切块。
    + 上锅蒸20分钟，压成泥。
    + 加水煮开，搅匀即可。
    > 可以代替一部分主食，不要再吃一碗饭。`),
}

/**
 * Follows the keys above, so a renamed or removed recipe shows up as a type error wherever its
 * name is used.
 */
export type RecipeName = keyof typeof recipes
