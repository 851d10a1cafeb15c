/*
 * Tells the app which questionnaires a user is offered, lists and describes the surveys, and
 * manages their answers. Stored answers are reached through the person they belong to, with
 * personShown deciding who may see them. The hosted submission is open, so it identifies the
 * person from its fields and validates the answers itself before storing them.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { QuestionnaireOffer, SurveyDetail, SurveySummary } from '@/domain/assessments/surveys'
import { PSYCH_TEST_NAMES } from '@/domain/assessments/psychology'
import { UNCLE } from '../data/cast'
import { open, pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { picture } from '../pictures/address'
import { answersIn, personAnswering } from './hostedAnswers'
import { addSurveyAnswer, surveys as allSurveys, deleteSurveyAnswer, findSurvey, findSurveyAnswer, FREQUENCIES, offersSurveys, surveyAnswersOf, surveyClasses, surveyRecord } from './surveys'

/**
 * The answer's own userId decides who may see it, so an id alone is not enough.
 */
function answerShown(user: Person, id: unknown) {
  const answer = findSurveyAnswer(id) ?? refuse('该记录不存在')
  personShown(user, answer.userId)
  return answer
}

/**
 * The psychological types sent to the app are positions in PSYCH_TEST_NAMES counted from 1, so the
 * order of that list matters.
 */
export const surveys: Routes = {
  'POST org/questionnaire/list': ({ user }): QuestionnaireOffer => ({
    selfTest: offersSurveys(user) ? [13, 14, 16, 19].map(type => ({ type })) : [],
    psychologicalAssessment: user.id === UNCLE ? [] : PSYCH_TEST_NAMES.map((typeName, index) => ({ type: index + 1, typeName })),
  }),

  'GET surveysClassify/getSurveysClassifyList': ({ user }) => offersSurveys(user) ? surveyClasses : [],

  'POST customer/surveys/list': ({ user, params }) => {
    // What counts is whether the person asked about is offered surveys, not the user who asks. If
    // not, the list is an empty page, not an error.
    const offered = offersSurveys(personShown(user, params.userId)) ? allSurveys : []
    // Without a classifyId the surveys of all classes are listed. Filtering comes before paging,
    // so that the totals fit the chosen class.
    const page = pageOf(offered.filter(({ classifyId }) => !params.classifyId || classifyId === Number(params.classifyId)), params)
    return { ...page, records: page.records.map(({ id, surveyName, surveyDesc, habits }): SurveySummary => ({ id, surveyName, surveyDesc, totalNum: habits.length })) }
  },

  'GET customer/surveys/detail': ({ params, origin }): SurveyDetail => {
    const { id, surveyName } = findSurvey(params.surveyId) ?? refuse('该问卷不存在')
    // Every other one has a card of its own.
    const hasOwnCard = id % 2 === 0
    // The switch and the address go together: survey 2 gets 1 and a card, survey 3 gets 0 and no
    // address. The origin goes in front of the picture path to make a full address.
    return { id, surveyName, defImage: '', shareSwitch: Number(hasOwnCard), shareUrl: hasOwnCard ? origin + picture('banner', 'clipboard', { title: surveyName, subtitle: '两分钟，了解自己' }) : '' }
  },

  'POST customer/surveys/answerList': ({ user, params }) => {
    // Only the records of the requested page are turned into list entries.
    const page = pageOf(surveyAnswersOf(personShown(user, params.userId), params.surveysId), params)
    return { ...page, records: page.records.map(surveyRecord) }
  },

  'GET customer/surveys/delete': ({ user, params }) => deleteSurveyAnswer(answerShown(user, params.id)),

  'POST hosted/survey': open(({ params }) => {
    const person = personAnswering(params) ?? refuse('请先登录')
    const survey = findSurvey(params.surveyId) ?? refuse('该问卷不存在')
    // Each habit has a single answer, so just the first place counts. An empty answer becomes
    // undefined and fails the check below.
    const places = answersIn(params).map(([place]) => place)
    // The count must match exactly and each place must stand in FREQUENCIES, so nothing incomplete
    // is stored.
    if (places.length !== survey.habits.length || places.some(place => !FREQUENCIES[place]))
      refuse('请回答所有问题')
    // The page needs both the id and the type to open the result.
    return { testPaper: addSurveyAnswer(person.id, survey.id, places).id, surveyType: survey.surveyType }
  }),
}
