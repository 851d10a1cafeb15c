// The questionnaires and results of the tests. They get no token: what they show is opened by the id or key in their address.
import type { Document } from './layout'
import { colors } from '@/theme'
import { constitutionDetail, findTestPaper } from '../assessments/constitutions'
import { findPsychTest, HOW_OFTEN, psychRecord, psychTitle, statementsOf } from '../assessments/psychology'
import { SYMPTOMS } from '../assessments/selfChecks'
import { findSurvey, findSurveyAnswer, FREQUENCIES, surveyPaperPath, surveyResult } from '../assessments/surveys'
import { prose } from '../data/prose'
import { DIAGNOSES_NOTHING, questionnairePage, TELL } from './questionnaire'

/**
 * Parameters come from the address, so each may be missing and numbers arrive as text.
 */
type Query = Record<string, string | undefined>

/** Buttons that post to the app. `message` is a piece of script. */
const buttons = (...list: [text: string, message: string, look?: 'soft'][]) => `${list.map(([text, message, look = '']) => `<button class="button ${look}" onclick="tell(${message})">${text}</button>`).join('')}<script>${TELL}</script>`

/**
 * Both colours of the gradient stop at the same percentage, which gives a sharp edge: a score of
 * 60 fills 60% of the bar. The score must therefore lie between 0 and 100.
 */
const bar = (name: string, score: number) => `<p>${name}<span style="float:right">${score}</span><span style="display:block;height:10px;border-radius:5px;background:linear-gradient(90deg,${colors.accent.DEFAULT} ${score}%,${colors.ground} ${score}%)"></span></p>`

/**
 * Without items there is no heading either, so callers can add a list without checking it first.
 */
const list = (title: string, items: string[]) => items.length ? prose([`# ${title}`, ...items.map(item => `- ${item}`)].join('\n')) : ''

const outcome = (text: string) => `<h1>${text}</h1>`

/**
 * Each group of symptoms becomes one question with several possible answers. `onSaved` is script
 * text that runs in the browser, so `saved` and `query` are names there and not in this function.
 * It hands `show` to `finish` and then calls it at once.
 */
function selfCheckPage() {
  return questionnairePage({
    title: '健康自检',
    banner: { icon: 'clipboard', subtitle: '最近两周，您有哪些情况？' },
    questions: Object.entries(SYMPTOMS).map(([name, options]) => ({ text: `${name}：有的请打勾，没有就不用选`, options, multiple: true })),
    saveTo: 'hosted/selfCheck',
    // The app opens the result above this page, and comes back to it.
    onSaved: `const show = () => tell({ id: saved.id, sharePhone: query.sharePhone })
      finish('查看自检结果', show)
      show()`,
  })
}

/**
 * An unknown survey gives undefined instead of a page. After saving, location.replace puts the
 * result in the questionnaire's place in the history, so going back doesn't return to a form
 * already sent. The new address takes testPaper and surveyType from the saved answer, surveyId and
 * userId from the old address.
 */
function surveyPage({ surveyId }: Query) {
  const survey = findSurvey(surveyId)
  return survey && questionnairePage({
    title: survey.surveyName,
    banner: { icon: 'memo', subtitle: `${survey.habits.length}道题，两分钟` },
    questions: survey.habits.map(text => ({ text, options: FREQUENCIES })),
    saveTo: 'hosted/survey',
    onSaved: `location.replace('../selfTestResult/index?' + new URLSearchParams({ testPaper: saved.testPaper, surveyId: query.surveyId, surveyType: saved.surveyType, userId: query.userId }))`,
  })
}

/**
 * Reads testPaper alone; the survey itself is found through the saved answer.
 */
function surveyResultPage({ testPaper }: Query): Document | undefined {
  const answer = findSurveyAnswer(testPaper)
  if (!answer)
    return
  const { survey, score, kept, toImprove } = surveyResult(answer)
  // A score is shown for surveys of type 1, while others just confirm that the answers were saved.
  // In the PDF button the path is filled in here on the server, but location.origin is left as
  // script for the browser to evaluate.
  return {
    title: survey.surveyName,
    banner: { icon: 'check-mark-button', subtitle: '感谢您的回答' },
    body: outcome(survey.surveyType === 1 ? `您的得分：${score}分` : '您的回答已经保存') + list('做得好', kept) + list('可以改进', toImprove) + DIAGNOSES_NOTHING
      + buttons(['查看PDF报告', `{ action: 'openPDF', url: location.origin + '${surveyPaperPath(answer.id)}' }`, 'soft'], ['完成', `{ action: 'closePage' }`]),
  }
}

function psychTestPage({ type, sex }: Query) {
  const kind = Number(type)
  // A missing type or sex becomes NaN here. The page depends on statementsOf giving nothing for a
  // test it doesn't know.
  const statements = statementsOf(kind, Number(sex))
  return statements && questionnairePage({
    title: psychTitle(kind),
    banner: { icon: 'heart-hands', subtitle: '最近两周，您有多常这样？' },
    questions: statements.map(text => ({ text, options: HOW_OFTEN })),
    saveTo: 'hosted/psychology',
    onSaved: `location.replace('../opausalSelfResult/index?' + new URLSearchParams({ type: query.type, sex: query.sex, userId: query.userId, randomId: saved.randomId }))`,
  })
}

function psychResultPage({ randomId, active }: Query): Document | undefined {
  const test = findPsychTest(randomId)
  if (!test)
    return
  const { type, score, level, info } = psychRecord(test)
  // `info` names the findings, separated by commas. Where it is absent, the headline shows score
  // and level instead, and the list falls back to `heavy`.
  const findings = info?.split(',')
  // Answers are matched to statements by position, so this must be the same list in the same order
  // as on the questionnaire, hence the sex stored with the test. Answers of 2 or more count: 0, 2,
  // 3 keep the second and third statements.
  const heavy = statementsOf(type, test.sex)!.filter((_, index) => test.answers[index] >= 2)
  return {
    title: psychTitle(type),
    banner: { icon: 'sun-behind-cloud', subtitle: '认识自己，照顾自己' },
    body: outcome(findings ? '这些方面值得关心' : `${score}分 ${level}`) + list('让您困扰的', findings ?? heavy)
      + prose(`
        # 可以试试
        - 每天出门走一走，晒晒太阳。
        - 和信得过的人说说心里话。
        > 困扰持续两周以上，或影响了吃饭睡觉，请找心理医生谈一谈。`)
        + DIAGNOSES_NOTHING
    // A new test leads on to the records, in whichever of the app's two pages it was taken.
        + (active ? '' : buttons(['完成', `{ backtoHome: true, action: 'closePage' }`])),
  }
}

function constitutionResultPage({ testPaper }: Query): Document | undefined {
  const paper = findTestPaper(testPaper)
  if (!paper)
    return
  const { dialecticalName, conclusion, advice, scores } = constitutionDetail(paper)
  // The bars are finished HTML, so they are appended after prose has converted the text, right
  // below its last heading.
  return {
    title: dialecticalName,
    banner: { icon: 'herb', subtitle: '问卷辨体，察质施养' },
    body: outcome(`您偏向${conclusion}`) + prose(`
      # 调养建议
      ${advice}
      # 各种体质的得分`) + scores.map(({ name, score }) => bar(name, score)).join('') + DIAGNOSES_NOTHING,
  }
}

/** By the folder of their address: /h5/pages/answerTest/index. */
export const testPages: Record<string, (query: Query) => Document | undefined> = {
  answerTest: selfCheckPage,
  selfTest: surveyPage,
  selfTestResult: surveyResultPage,
  opausalMain: psychTestPage,
  opausalSelfResult: psychResultPage,
  physicalfitnessResult: constitutionResultPage,
}
