import type { Ref } from 'vue'
import type { Question } from './useConversation'
import type { Modal } from '@/hooks/useModalPromise'
import { onHide, onLoad, onShow } from '@dcloudio/uni-app'
import { nextTick, ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { leavePage } from '@/utils/leavePage'
import { readQuery } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { useActionRow } from './useActionRow'
import { useConversation } from './useConversation'
import { useConversationList } from './useConversationList'
import { useFreeQuota } from './useFreeQuota'
import { uploadImages, usePendingImages } from './usePendingImages'

export function useAiButler(varnPopupRef: Ref<Modal | undefined>) {
  const pageShown = ref(false)
  const inputText = ref('')
  let pageActive = true
  let initialised = false
  let isUploading = false
  let autoQuestion = ''
  /** The back end wants a session before a question, but is never sent its id. */
  let aiSessionId = ''

  const conversation = useConversation(() => pageActive)
  const history = useConversationList()
  const images = usePendingImages()
  const { actions, loadActionMenu, refreshButlerEntry } = useActionRow()
  const { freeCount, loadFreeCount, ensureFreeQuota, spendOne } = useFreeQuota(varnPopupRef)
  const quickQuestions = useLoaded(() => ApiModel.health.GetAISearchSuggest({ userId: storage.get('user-id') }), [])

  async function createSession(params: { fileUrl?: string } = {}) {
    aiSessionId = (await ApiModel.health.CreateAISession(params)).data || ''
  }

  /** False when the call fails, of which the request client has told the user. */
  const startSession = () => createSession().then(() => true, (failure) => {
    console.warn('会话创建失败', failure)
    return false
  })

  function isFreeToAsk() {
    if (conversation.isAnswering.value)
      toast('正在思考中，请稍后')
    return pageActive && !conversation.isAnswering.value
  }

  /** Uploads the pictures and makes the session that goes with them. */
  async function prepareImages(filePaths: string[]) {
    // Each time after the upload service has shown or hidden its own indicator, which masks nothing.
    const showUploading = () => uni.showLoading({ title: '上传中...', mask: true })
    async function prepare() {
      const uploading = uploadImages(filePaths)
      showUploading()
      const fileUrls = await uploading
      if (pageActive)
        showUploading()
      await createSession({ fileUrl: fileUrls[0] })
      return fileUrls
    }

    isUploading = true
    return prepare()
      .finally(() => {
        isUploading = false
        uni.hideLoading()
      })
      .catch(failure => explainFailure(failure, '上传失败，请重试'))
  }

  /** Tells whether the question went out; if not, the user has been told why. It makes at most one session call. */
  async function sendMessage({ msg, filePaths = [] }: Omit<Question, 'fileUrls'>) {
    if (!await ensureFreeQuota())
      return false
    conversation.isChatMode.value = true
    if (!isFreeToAsk())
      return false

    const fileUrls = filePaths.length ? await prepareImages(filePaths) : []
    if (!fileUrls || (!filePaths.length && !aiSessionId && !await startSession()))
      return false
    if (!aiSessionId) {
      toast('发送失败，请重试')
      return false
    }
    // Another question may have gone out meanwhile, or the page may have been left.
    if (!isFreeToAsk())
      return false
    spendOne()
    conversation.post({ msg, fileUrls, filePaths })
    return true
  }

  const askQuestion = (msg: string) => sendMessage({ msg })

  const { trigger: submitInput } = useSubmitGuard(async ({ lock, unlock }) => {
    const msg = inputText.value.trim()
    if (!msg)
      return toast('请输入要咨询的问题')
    const attached = images.pendingImages.value
    lock()
    if (!await sendMessage({ msg, filePaths: attached.map(image => image.path) }).finally(unlock))
      return
    inputText.value = ''
    attached.forEach(images.removeImage)
  })

  async function initButler() {
    initialised = true
    refreshButlerEntry()
    await Promise.all([quickQuestions.load(), loadFreeCount()])
    const hasSession = await startSession()
    // A question from the home tab that can't go out waits in the field.
    if (autoQuestion && !(hasSession && await askQuestion(autoQuestion)))
      inputText.value ||= autoQuestion
  }

  function teardown() {
    // Only its own: once the page is covered the indicator is another page's, and on a phone a toast would go with it.
    if (pageActive && (isUploading || conversation.isOpening()))
      uni.hideLoading()
    pageActive = false
    conversation.stopAnswer()
    history.closeConversationList()
  }

  function openConversation(id: string) {
    history.closeConversationList()
    return conversation.openConversation(id)
  }

  function startNewConversation() {
    teardown()
    pageActive = true
    conversation.clear()
    return startSession()
  }

  onLoad((query) => {
    if (!isLogin()) {
      toast('请先登录')
      nextTick(leavePage)
      return
    }
    pageShown.value = true
    autoQuestion = readQuery(query).msg ?? ''
    initButler()
    loadActionMenu()
  })

  let isFirstShow = true
  let hasCutOff = false
  onShow(() => {
    pageActive = true
    // Its end says that it is unfinished.
    if (hasCutOff && conversation.scroll.followBottom.value)
      conversation.scroll.scrollToBottom()
    hasCutOff = false
    if (!isLogin()) {
      if (pageShown.value)
        leavePage()
      pageShown.value = false
    }
    else if (!initialised) {
      initButler()
    }
    else if (!isFirstShow) {
      refreshButlerEntry()
      loadFreeCount()
    }
    isFirstShow = false
  })
  onHide(() => {
    hasCutOff = conversation.isAnswering.value
    teardown()
  })
  onOwnerEnd(teardown)

  return { pageShown, inputText, freeCount, quickQuestions, actions, conversation, history, images, askQuestion, submitInput, openConversation, startNewConversation, teardown }
}
