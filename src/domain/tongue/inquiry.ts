import type { TongueInquiryAnswer, TongueInquiryQuestion, TongueOrder } from './order'

interface TongueQuestion {
  index: number
  text: string
  options: string[]
  /** The chosen option. */
  answer?: string
}

function listIn<Item>(json?: string | null): Item[] {
  try {
    const list = JSON.parse(json || '[]')
    return Array.isArray(list) ? list : []
  }
  catch {
    return []
  }
}

/** What the back end asks after it has seen the photos, with the answers that it has. */
export function tongueQuestions({ inquiryQuestion, inquiryAnswer }: Pick<TongueOrder, 'inquiryQuestion' | 'inquiryAnswer'>) {
  const answers = new Map(listIn<TongueInquiryAnswer>(inquiryAnswer).map(({ questionIndex, answerCode }) => [questionIndex, answerCode]))
  return listIn<TongueInquiryQuestion>(inquiryQuestion).map(({ questionIndex, questionContent, answerOptions }): TongueQuestion => ({
    index: questionIndex,
    text: questionContent,
    options: answerOptions ? answerOptions.split(',') : [],
    answer: answers.get(questionIndex),
  }))
}

/** In the order of the questions' numbers. Nothing while one is unanswered. */
export function tongueAnswers(questions: TongueQuestion[]): TongueInquiryAnswer[] | undefined {
  if (questions.some(({ answer }) => !answer))
    return
  return questions.map(({ index, answer }) => ({ questionIndex: index, answerCode: answer! })).sort((a, b) => a.questionIndex - b.questionIndex)
}
