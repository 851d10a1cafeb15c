import type { AcupointCare, DrugCare, MedicinalRecipe, TongueTreatPlan } from './result'
import { orDashes } from '@/utils/numbers'
import { breaksAsBlanks } from './result'

export const messageLines = (entries?: { message: string }[] | null) => (entries ?? []).map(({ message }) => message).join('\n')

export function diseaseNames(plan?: TongueTreatPlan) {
  const names = plan?.high_risk_disease?.[0]?.message
  return names ? names.split(',') : []
}

/** The first item speaks for all of them. */
export function drugBlockForm({ items }: DrugCare) {
  if (items?.length === 0)
    return 'paragraph'
  return items?.[0]?.desc ? 'described' : 'pictures'
}

/** Paragraphs, and one table of all the points, which stands where the first of them stood. */
export function acupointBlocks(entries?: AcupointCare[] | null) {
  const blocks: { text: string, points: AcupointCare[] }[] = []
  const points: AcupointCare[] = []
  for (const entry of entries ?? []) {
    if (entry.photo === '')
      blocks.push({ text: breaksAsBlanks(entry.message), points: [] })
    else if (points.push(entry) === 1)
      blocks.push({ text: '', points })
  }
  return blocks
}

export function eatingHabitsText(plan?: TongueTreatPlan) {
  return (plan?.diet_rehabilitation_v2022?.eatingHabits ?? []).map(({ title, content }) => `【${orDashes(title)}】${orDashes(content)}`).join('\n')
}

export function recipeText({ herbs, food, cookMethods, efficacy, reference }: MedicinalRecipe) {
  const steps = (cookMethods ?? []).map(step => `${step} \n`).join('')
  return `【药材】${herbs ?? ''}\n【食材】${food ?? ''}\n【烹饪方法】${steps}\n【功效】${efficacy ?? ''}\n【引自】${reference ?? ''}`
}
