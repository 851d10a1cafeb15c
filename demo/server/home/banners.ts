/*
 * Builds the banners of the home page, each with a drawn picture and a target. The bannerType
 * decides which target fields a row carries, such as a link, a product's id or an article's text.
 * Links to hosted pages start with the caller's origin, so the list is made anew for each call.
 */
import type { HomeBanner } from '@/domain/home/home'
import { BannerType } from '@/domain/home/home'
import { hostedPage } from '../hosted/address'
import { picture } from '../pictures/address'

/**
 * Sent whole as the banner's content, unlike the salt article, which is reached by its link.
 */
const MEASURING_AT_HOME = `
<h3>量之前</h3><p>半小时内不吸烟、不喝浓茶和咖啡，排空小便，靠着椅背安静地坐五分钟。</p>
<h3>量的时候</h3><p>双脚平放，袖带与心脏同高，松紧以能伸进一两根手指为宜。不说话，也不看手机。</p>
<h3>量完以后</h3><p>隔一分钟再量一次，记下两次的平均值。在家测得的血压多次达到 <strong>135/85 mmHg</strong>，请带上记录去看医生，不要自行加药或停药。</p>`

/**
 * The title and subtitle are also handed to the picture. The id is left out here, since
 * homeBanners gives it.
 */
function banner(icon: string, title: string, subtitle: string, target: Omit<HomeBanner, 'id' | 'imgUrl' | 'title'>) {
  return { title, imgUrl: picture('banner', icon, { title, subtitle }), ...target }
}

/**
 * Ids follow the order, from 1 to 10, so moving a row renumbers those after it.
 */
export function homeBanners(origin: string): HomeBanner[] {
  return [
    banner('running-shoe', '三十天健步走', '叫上老伴，从十五分钟走起', { bannerType: BannerType.webPage, linkAddress: hostedPage(origin, 'walking-month') }),
    banner('wrapped-gift', '爸妈的健康好物', '血压计、营养品，一页看全', { bannerType: BannerType.secondPage, pageId: 1 }),
    banner('pressure-meter', '在家量血压', '三个步骤，量得更准', { bannerType: BannerType.article, content: MEASURING_AT_HOME }),
    banner('salt', '七天减盐计划', '每天五克盐，饭菜照样香', { bannerType: BannerType.article, linkAddress: hostedPage(origin, 'salt-week') }),
    banner('red-heart', '血压管理季度包', '管家陪您把血压稳下来', { bannerType: BannerType.product, prodType: 3, prodId: 1 }),
    banner('watch', 'T1健康手表', '心率血氧，抬腕就看', { bannerType: BannerType.product, prodType: 1, prodId: 101 }),
    banner('coin', '积分换好礼', '打卡攒积分，不花钱也能买', { bannerType: BannerType.pointsShopOrWebPage, linkAddress: 'integralPage' }),
    banner('syringe', '流感疫苗接种', '六十岁以上，建议每年一针', { bannerType: BannerType.pointsShopOrWebPage, linkAddress: hostedPage(origin, 'flu-vaccine') }),
    banner('pill', '常用药送到家', '合作药房，当天送达', { bannerType: BannerType.miniProgram, originalId: 'gh_demo_pharmacy', content: 'pages/index/index' }),
    banner('wrapped-gift', '会员专享权益', '洁牙、体检优惠等您来领', { bannerType: BannerType.partnerRights, linkAddress: 'wx_demo_rights', content: '/partner/rights/token' }),
  ].map((row, index) => ({ id: index + 1, ...row }))
}
