/*
 * Lets the user pick files, uploads them and hands their addresses to the app that frames the
 * page. The query sets the accepted endings, the greatest number and the size limit, with 9 files
 * and 10485760 bytes (shown as 10MB) when the numbers are missing or 0. A choice is checked as a
 * whole, so one unfit file refuses all of them. The uploads run together, and the app gets its
 * message only if every one succeeds. After that the button goes back instead of choosing again,
 * while a failure leaves it ready for another try.
 */
import type { Document } from './layout'
import { colors } from '@/theme'

// It posts once: of several messages, one of the app's chooser pages would take the first and the other the last.
const SCRIPT = `
  const query = new URLSearchParams(location.search)
  const endings = (query.get('accept') ?? '').split(',').filter(Boolean)
  const maxCount = Number(query.get('maxCount')) || 9
  const maxSize = Number(query.get('maxSize')) || 10485760
  const sizeText = Number((maxSize / 1048576).toFixed(2)) + 'MB'
  const [input, button, limits, message, list] = ['input', 'button', '#limits', '#message', 'ul'].map(selector => document.querySelector(selector))

  input.accept = endings.join(',')
  input.multiple = maxCount > 1
  limits.textContent = (endings.length ? '支持 ' + endings.join('、') + ' 格式，' : '') + '最多 ' + maxCount + ' 个，每个不超过 ' + sizeText + '。'
  button.onclick = () => input.click()

  function refusalOf(files) {
    if (files.length > maxCount)
      return '最多只能选择 ' + maxCount + ' 个文件'
    if (files.some(file => file.size > maxSize))
      return '文件大小不能超过 ' + sizeText
    if (endings.length && !files.every(file => endings.some(ending => file.name.toLowerCase().endsWith(ending))))
      return '请选择 ' + endings.join('、') + ' 格式的文件'
  }

  async function store(file) {
    const body = new FormData()
    body.set('file', file)
    body.set('token', query.get('token'))
    const response = await fetch('/mobile/upload/fromChooser', { method: 'POST', body })
    const { url } = (await response.json()).data
    return { url, path: url, name: file.name, size: file.size }
  }

  async function send(picked) {
    button.disabled = true
    button.textContent = '正在上传…'
    try {
      const files = await Promise.all(picked.map(store))
      parent.postMessage({ type: 'WEB_INVOKE_APPSERVICE', data: { name: 'postMessage', arg: [files] } }, location.origin)
      list.append(...files.map(({ name }) => Object.assign(document.createElement('li'), { textContent: name })))
      limits.textContent = '已上传 ' + files.length + ' 个文件，返回后即可看到。'
      button.textContent = '完成，返回'
      button.onclick = () => parent.history.back()
    }
    catch {
      message.textContent = '文件上传失败，请重试'
      button.textContent = '选择文件'
    }
    button.disabled = false
  }

  input.onchange = () => {
    const picked = [...input.files]
    input.value = ''
    message.textContent = refusalOf(picked) ?? ''
    if (picked.length && !message.textContent)
      send(picked)
  }`

/**
 * The script comes last because it looks up the elements at once, by tag or id, and takes the
 * first match of each. Another button or list placed earlier would be picked up instead. The file
 * input stays hidden, and the visible button clicks it. `break-all` lets long file names wrap.
 */
export const fileChooser: Document = {
  title: '上传手机里的文件',
  banner: { icon: 'open-file-folder', subtitle: '化验单、报告、病历' },
  body: `<p id="limits"></p>
    <ul style="word-break:break-all"></ul>
    <p id="message" role="alert" style="color:${colors.danger.deep}"></p>
    <input type="file" hidden>
    <button class="button">选择文件</button>
    <script>${SCRIPT}</script>`,
}
