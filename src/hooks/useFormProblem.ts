import type { InjectionKey } from 'vue'
import { getCurrentInstance, inject, provide } from 'vue'
import { bringIntoView } from '@/utils/bringIntoView'
import { toast } from '@/utils/toast'
import { onOwnerEnd } from './onOwnerEnd'

interface FormPlace {
  name: () => string
  show: () => void
}

const PLACES: InjectionKey<Set<FormPlace>> = Symbol('places of the form')

/** A single character in common says nothing. */
const FEWEST_COMMON = 2

/** The most characters in a row that a problem shares with a place's name: "请输入电话" means the field "联系电话". */
function likeness(name: string, problem: string) {
  let longest = 0
  for (let start = 0; start + longest < name.length; start++) {
    while (start + longest < name.length && problem.includes(name.slice(start, start + longest + 1)))
      longest++
  }
  return longest
}

/** The index of the place that a problem speaks of, or -1. */
export function placeMeant(names: string[], problem: string) {
  const scores = names.map(name => likeness(name, problem))
  const best = Math.max(...scores)
  return best < FEWEST_COMMON ? -1 : scores.indexOf(best)
}

/**
 * Tells what keeps a form from being sent, and brings the field that the text names into view:
 *
 *     const tellProblem = useFormProblem()
 *     if (problem)
 *       return tellProblem(problem)
 *
 * The fields of `components/form` and the question cards are found by their labels. A text that names none gets `place`.
 */
export function useFormProblem() {
  const places = new Set<FormPlace>()
  provide(PLACES, places)

  return (problem: string, place = problem) => {
    toast(problem)
    const all = [...places]
    all[placeMeant(all.map(({ name }) => name()), place)]?.show()
  }
}

/** Lets `useFormProblem` find the component, whose root has the class `form-place`. */
export function useFormPlace(name: () => string) {
  const places = inject(PLACES, undefined)
  if (!places)
    return
  const component = getCurrentInstance()!.proxy

  const place = { name, show: () => bringIntoView(component, '.form-place') }
  places.add(place)
  onOwnerEnd(() => places.delete(place))
}
