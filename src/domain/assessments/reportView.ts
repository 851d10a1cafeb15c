/*
 * Turns the answers of a questionnaire into the parts of a report page. `assessmentReportOf`
 * splits the questions into facts and sections by `questionType`, then sorts the sections by
 * `typeId` and hands them to a builder for each kind. The builders share the helpers that look up
 * an answer's options and texts. Nothing is kept between calls, and the questions aren't changed.
 */
import type { AssessmentQuestion } from './reports'
import { normaliseBirthday } from '@/domain/account/body'
import { getAge } from '@/utils/DateUtils'
import { orDashes } from '@/utils/numbers'
import { firstCharacters } from '@/utils/shorten'

export interface RadarSection {
  title: string
  items: { name: string, score: number }[]
  fullScore: number
  passScore: number
  hint: string
}

export interface ScaleSection {
  title: string
  /** Each step of the scale; the chosen one may have a value over it. */
  steps: { name: string, value: string, isChosen: boolean }[]
  summary: string
}

type Answers = NonNullable<AssessmentQuestion['answerItems']>

/** The personal facts with a place of their own, by their `fieldId`. */
const PLACED_FACTS: Record<number, 'sex' | 'birthDate' | 'weight' | 'height' | 'bmi' | 'name' | undefined> = { 8: 'sex', 20: 'birthDate', 5: 'weight', 19: 'height', 6: 'bmi', 17: 'name' }
const Section = { text: 3, radar: 7, scale: 8 }
const LONGEST_VALUE = 9

const answersOf = ({ answerItems }: AssessmentQuestion): Answers => answerItems ?? []
/**
 * Gives nothing for an id that the question doesn't list; callers drop such an answer or fall back
 * to an empty text or dashes.
 */
const optionOf = ({ optionsList }: AssessmentQuestion, id?: number | null) => optionsList?.find(option => option.id === id)

/** What was typed, or else the text of the chosen option. */
const answerTextsOf = (question: AssessmentQuestion) => answersOf(question).map(({ optionText, optionId }) => optionText || optionOf(question, optionId)?.optionText || '')

function personOf(facts: AssessmentQuestion[]) {
  const person = { sex: '', birthDate: '', weight: '', height: '', bmi: '', name: '' }
  for (const fact of facts) {
    // A fact without a `fieldId` is looked up as 0, which has no place, so it ends up among the
    // listed facts instead.
    const place = PLACED_FACTS[fact.fieldId ?? 0]
    if (place)
      person[place] = answerTextsOf(fact).slice(-1)[0] ?? ''
  }
  const birthday = normaliseBirthday(person.birthDate)
  return { ...person, age: birthday ? getAge(birthday) : undefined }
}

function factLineOf(fact: AssessmentQuestion) {
  const texts = answerTextsOf(fact)
  // No answers give an empty line, but answers that are all empty give dashes after the question.
  return texts.length ? `${orDashes(fact.question)}：${orDashes(texts.filter(Boolean).join('、'))}` : ''
}

function radarOf(question: AssessmentQuestion): RadarSection {
  const { optionScore, passOptionScore } = question
  return {
    title: orDashes(question.question),
    items: answersOf(question).flatMap(({ optionId, optionText }) => {
      // In a radar the option names the axis and the typed text is its score: option "较低" with "7"
      // becomes 较低 at 7. Empty or non-numeric texts score 0, and answers with an unknown option
      // are dropped.
      const option = optionOf(question, optionId)
      return option ? { name: orDashes(option.optionText), score: Number(optionText) || 0 } : []
    }),
    fullScore: Number(optionScore),
    passScore: Number(passOptionScore),
    hint: `每项满分值${orDashes(optionScore)}，达到${orDashes(passOptionScore)}分以上视为合格`,
  }
}

function scaleOf(question: AssessmentQuestion): ScaleSection {
  const answers = answersOf(question)
  // Answers with an unknown option fall out before the last one is taken. If none remains, the
  // summary shows dashes for the state.
  const [lastChosen] = answers.map(({ optionId }) => optionOf(question, optionId)).filter(Boolean).slice(-1)
  const title = orDashes(question.question)
  // Each option becomes a step, whether or not it was chosen. The mark follows the first answer
  // and the summary the last known option, which are the same when there is one answer.
  return {
    title,
    steps: (question.optionsList ?? []).map(({ id, optionText }) => ({
      name: orDashes(optionText),
      value: firstCharacters(answers.find(({ optionId }) => optionId === id)?.optionText ?? '', LONGEST_VALUE),
      isChosen: answers[0]?.optionId === id,
    })),
    summary: `您的${title}处于${orDashes(lastChosen?.optionText)}状态`,
  }
}

/** A filled questionnaire as a report. Sections of a kind to which nobody has written anything are left out. */
export function assessmentReportOf(questions: AssessmentQuestion[]) {
  const facts = questions.filter(({ questionType }) => questionType === 1)
  const sectionsOf = (kind: number) => questions.filter(({ questionType, typeId }) => questionType === 2 && typeId === kind)
  // Decides for the whole kind: one typed value on a known option keeps all its sections, even the
  // unanswered ones; without any, the list is empty.
  const scored = (kind: number) => {
    const sections = sectionsOf(kind)
    return sections.some(section => answersOf(section).some(({ optionId, optionText }) => optionText && optionOf(section, optionId))) ? sections : []
  }
  // Each answer becomes an entry of its own, so a section with two answers appears twice under the
  // same title.
  const texts = sectionsOf(Section.text).flatMap(section => answersOf(section).map(({ optionText }) => ({ title: orDashes(section.question), content: optionText ?? '' })))

  return {
    person: personOf(facts),
    facts: facts.filter(({ fieldId }) => !PLACED_FACTS[fieldId ?? 0]).map(factLineOf),
    radars: scored(Section.radar).map(radarOf),
    scales: scored(Section.scale).map(scaleOf),
    texts: texts.some(({ content }) => content) ? texts : [],
  }
}

export type AssessmentReport = ReturnType<typeof assessmentReportOf>
