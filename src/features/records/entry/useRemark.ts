import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { RecordType } from '@/domain/vitals/metricCodes'
import { useAnswer } from '@/hooks/useAnswer'

const NOTE_LENGTH = 20

async function askForPressureTags() {
  const { data } = await ApiModel.programNet.getDbpTagList()
  return { data: data?.map(tag => tag.name) ?? [] }
}

/** The remark of a glucose is one tag. That of a blood pressure is any number of tags, then a free note. */
export function useRemark(kind: RecordType.Glucose | RecordType.BloodPressure, stored: string) {
  const hasNote = kind === RecordType.BloodPressure
  const tags = ref<{ name: string, isChosen: boolean }[]>([])
  const note = ref('')
  const noteLimit = ref(NOTE_LENGTH)

  function fillNote(text: string) {
    noteLimit.value = Math.max(NOTE_LENGTH, text.length)
    note.value = text
  }

  const { status, load } = useAnswer(hasNote ? askForPressureTags : () => ApiModel.programNet.getBloodSugarList(), (names = []) => {
    const parts = (hasNote ? note.value : stored).split(',')
    tags.value = [...new Set(names)].map(name => ({ name, isChosen: parts.includes(name) }))
    if (hasNote)
      fillNote(parts.filter(part => !names.includes(part)).join(','))
  })

  // Until the tags have come, all of a stored remark stands in the box, so that saving loses none of it.
  if (hasNote)
    fillNote(stored)
  load()

  function choose(name: string) {
    for (const tag of tags.value)
      tag.isChosen = hasNote ? tag.isChosen !== (tag.name === name) : tag.name === name
  }

  const text = computed(() => {
    const chosen = tags.value.filter(tag => tag.isChosen).map(tag => tag.name)
    return hasNote ? [...chosen, note.value].filter(Boolean).join(',') : chosen[0] ?? ''
  })

  return { tags, status, load, choose, hasNote, note, noteLimit, text }
}
