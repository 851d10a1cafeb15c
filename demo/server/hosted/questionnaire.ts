import type { Document } from './layout'
import { colors } from '@/theme'

interface HostedQuestion {
  text: string
  options: readonly string[]
  /** Any number of options may be ticked, none included. */
  multiple?: boolean
}

interface Questionnaire {
  title: string
  banner: Document['banner']
  questions: HostedQuestion[]
  /** Where the answers go, with the fields of the page's query: `answers` has the chosen places of each question. */
  saveTo: string
  /** What the page does with `saved`, the answer's data: statements that may call `tell` and `finish`. */
  onSaved: string
}

export const DIAGNOSES_NOTHING = '<blockquote>结果只帮助您了解自己，不是诊断，也不能代替医生。身体不适请及时就医。</blockquote>'

/** What the platform's script for hosted pages does in a browser. */
export const TELL = `const tell = arg => parent.postMessage({ type: 'WEB_INVOKE_APPSERVICE', data: { name: 'postMessage', arg } }, '*')`

const STYLE = `<style>
  fieldset{margin:0 0 20px;padding:0;border:0}
  legend{padding:0 0 8px;font-weight:600}
  label{display:flex;align-items:center;gap:10px;min-height:48px;margin-bottom:8px;padding:4px 14px;border:2px solid ${colors.line};border-radius:12px;background:${colors.ground}}
  label:has(:checked){border-color:${colors.accent.DEFAULT};background:${colors.accent.soft}}
  input{width:22px;height:22px;margin:0;accent-color:${colors.accent.deep}}
  [role=alert]{color:${colors.danger.deep}}
</style>`

function script({ saveTo, onSaved }: Questionnaire) {
  return `<script>
  ${TELL}
  const query = Object.fromEntries(new URLSearchParams(location.search))
  const [form, button, message] = ['form', '#save', '[role=alert]'].map(selector => document.querySelector(selector))
  const finish = (text, act) => {
    form.hidden = true
    message.textContent = ''
    button.textContent = text
    button.onclick = act
  }
  async function save() {
    const questions = [...form.querySelectorAll('fieldset')]
    const answers = questions.map(question => [...question.querySelectorAll(':checked')].map(input => Number(input.value)))
    const missing = questions.findIndex((question, index) => question.dataset.required && !answers[index].length)
    if (missing >= 0) {
      message.textContent = '第' + (missing + 1) + '题还没有回答'
      questions[missing].before(message)
      return message.scrollIntoView({ behavior: 'smooth' })
    }
    button.before(message)
    message.textContent = ''
    button.disabled = true
    try {
      const response = await fetch('/mobile/${saveTo}', { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify({ ...query, answers }) })
      const { code, msg, data: saved } = await response.json()
      if (code)
        throw new Error(msg)
      ${onSaved}
    }
    catch (failure) {
      message.textContent = '提交失败，请重试'
    }
    button.disabled = false
  }
  button.onclick = save
</script>`
}

/** A page of questions that saves the answers and tells the app, or shows the result. */
export function questionnairePage(questionnaire: Questionnaire): Document {
  const fieldsets = questionnaire.questions.map(({ text, options, multiple }, index) => `
    <fieldset${multiple ? '' : ' data-required="1"'}><legend>${index + 1}、${text}</legend>
      ${options.map((option, place) => `<label><input type="${multiple ? 'checkbox' : 'radio'}" name="q${index}" value="${place}">${option}</label>`).join('')}
    </fieldset>`)
  return {
    title: questionnaire.title,
    banner: questionnaire.banner,
    body: `${STYLE}${DIAGNOSES_NOTHING}<form>${fieldsets.join('')}</form><p role="alert"></p><button class="button" id="save">提交</button>${script(questionnaire)}`,
  }
}
