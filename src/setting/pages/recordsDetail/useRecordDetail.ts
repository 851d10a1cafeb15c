import type { CheckFileRecordView } from '@/domain/archive/checkFileRecord'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, shallowRef } from 'vue'
import { ArchiveKind, archiveLists } from '@/domain/archive/kinds'
import { useAfterFirstPaint } from '@/hooks/useAfterFirstPaint'
import { readJsonQuery, readQuery } from '@/utils/route'

/** More than the first screen has room for. The other photos follow once it is there. */
const FIRST_PHOTOS = 8

/** What stands between the head line and the findings. */
function linesOf(record: CheckFileRecordView) {
  const { dataType, showUploadTime, uplodTimeDesc, timeDesc, orginDesc, useStartTime, useEndTime } = record
  return [
    ...showUploadTime || dataType === ArchiveKind.HospitalStay ? [uplodTimeDesc] : [],
    ...dataType === ArchiveKind.Medication ? [useStartTime, useEndTime] : [timeDesc, orginDesc],
  ].filter(Boolean)
}

export function useRecordDetail() {
  /** Null when the page was handed none that can be read. */
  const record = shallowRef<CheckFileRecordView | null>()
  /** Of the page, for its texts. A pushed record may be of another kind. */
  const pageKind = ref(ArchiveKind.Examination)

  onLoad((raw) => {
    const query = readQuery(raw)
    const bean = readJsonQuery<CheckFileRecordView>(query.bean)
    record.value = bean?.titleDesc === undefined ? null : bean
    const kind = Number.parseInt(query.dataType ?? '')
    if (kind in archiveLists) {
      pageKind.value = kind
      uni.setNavigationBarTitle({ title: archiveLists[pageKind.value].detailTitle })
    }
  })

  const photos = computed(() => record.value?.allImgs.map(photo => photo.imageUrl ?? '') ?? [])

  const isPainted = useAfterFirstPaint(() => record.value !== undefined)

  function enlarge(index: number) {
    const urls = photos.value.map(address => address.replace(/^http:\/\//, 'https://'))
    uni.previewImage({ urls, current: urls[index] })
  }

  return {
    record,
    lines: computed(() => record.value ? linesOf(record.value) : []),
    pageKind,
    attachmentsLabel: computed(() => archiveLists[pageKind.value].attachmentsLabel),
    photos: computed(() => isPainted.value ? photos.value : photos.value.slice(0, FIRST_PHOTOS)),
    enlarge,
  }
}
