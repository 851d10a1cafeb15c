import type { PersonFacts } from '@/domain/membership/kin'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { personFrom, personProblem, SELF } from '@/domain/membership/kin'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { readJsonQuery } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

export function useBuyer() {
  const user = readUserInfoBean()?.user
  const ownContact = { realName: user?.name ?? '', phone: user?.phone ?? '' }
  const query = usePageQuery()
  /** Missing until it is known what the form begins with: nothing may replace what the user has typed. */
  const buyer = ref<PersonFacts>()
  const regionGap = ref('')
  const saved = useLoaded(() => ApiModel.setting.getPersonalInformation({}))
  const kin = useLoaded(() => ApiModel.setting.getKinshipList({}), [])

  /** Saving replaces what a registered person is to the user, so the form has to begin with that. */
  const relationUnder = (idCard: string) => kin.data.value.find(person => person.idCard === idCard.toUpperCase())?.relation

  onLoad(async () => {
    const given = readJsonQuery<PersonFacts>(query.value?.messaegData)
    const kinAsked = kin.load()
    if (given) {
      await kinAsked
      regionGap.value = ' '
      const relation = relationUnder(given.idCard ?? '') ?? (kin.status.value === 'failed' ? '' : SELF)
      // An address is taken as a whole: his street is in no other town.
      const { province, city, district, area } = given.province ? given : user ?? {}
      buyer.value = personFrom({ ...given, province, city, district, area }, { ...ownContact, relation })
      return
    }
    await Promise.all([saved.load(), kinAsked])
    buyer.value = personFrom(saved.data.value ?? {}, ownContact)
  })

  function change(fields: Partial<PersonFacts>) {
    const person = buyer.value!
    if (fields.idCard !== undefined)
      person.relation = relationUnder(fields.idCard) ?? (relationUnder(person.idCard) ? '' : person.relation)
    Object.assign(person, fields)
  }

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: save } = useSubmitGuard(async ({ lock, unlock }) => {
    const person = { ...buyer.value! }
    const problem = personProblem(person, { relation: '请输入关系' })
    if (problem)
      return tellProblem(problem)
    lock()
    await ApiModel.setting.addAffection(person).catch((failure) => {
      unlock()
      throw failure
    })
    toast('保存成功', { icon: 'success' })
    goOn(() => {
      // Only now: left behind by whoever has gone on, it would be taken for the next buyer.
      storage.set('messaegData', person)
      leavePage()
    })
  })

  return { buyer, regionGap, change, save }
}
