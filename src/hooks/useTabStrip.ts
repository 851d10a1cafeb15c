import type { CSSProperties } from 'vue'
import { onShow } from '@dcloudio/uni-app'
import { computed, getCurrentInstance, nextTick, onMounted, onScopeDispose, ref, watch } from 'vue'

/** What `VarnTabs`, `VarnTabsLine` and `TabsAdapt` take. Text sizes, `height` and `lineWidth` are rpx, the other lengths px. */
export interface TabStripProps {
  /** Texts, or records whose `valueKey` field is the label. */
  list?: readonly (string | object)[]
  valueKey?: string
  modelValue?: number
  height?: number | string
  bgColor?: string
  activeColor?: string
  inactiveColor?: string
  activeSize?: number
  inactiveSize?: number
  /** A tab that is nearer to an edge than this is scrolled to the centre. */
  scrollThreshold?: number
  maxLineWidth?: number
  /** Unless given, the underline goes by its label. */
  lineWidth?: number
  lineColor?: string
  lineAlign?: 'left' | 'center' | 'right'
  lineAlignOffset?: number
}

export interface TabStripStyles {
  itemStyle?: CSSProperties
  activeItemStyle?: CSSProperties
  inactiveItemStyle?: CSSProperties
  lineStyle?: CSSProperties
}

/** `lineRatio` is the share of a label's width that its underline takes. */
export type TabStripOptions = Required<Omit<TabStripProps, 'lineWidth'>> & Pick<TabStripProps, 'lineWidth'> & TabStripStyles & { lineRatio: number, activeWeight?: number, inactiveWeight?: number }

interface Span { left: number, width: number }

/** The time a changed layout takes to settle on a slow phone. */
const SETTLING_MS = 100

export function underlineOf(label: Span, options: Pick<TabStripOptions, 'lineRatio' | 'maxLineWidth' | 'lineWidth' | 'lineAlign' | 'lineAlignOffset'>): Span {
  const width = options.lineWidth ? uni.upx2px(options.lineWidth) : Math.min(label.width * options.lineRatio, options.maxLineWidth)
  const spare = label.width - width
  const inset = options.lineAlign === 'left' ? 0 : options.lineAlign === 'right' ? spare : spare / 2
  return { left: label.left + inset + options.lineAlignOffset, width }
}

/** The scroll offset that centres a tab near an edge; nothing for a tab that is well in view. Both are counted from the first tab's left edge. */
export function offsetToReveal(tab: Span, view: Span, threshold: number) {
  const fromLeft = tab.left - view.left
  const fromRight = view.width - fromLeft - tab.width
  if (fromLeft < threshold || fromRight < threshold)
    return Math.max(0, tab.left - view.width / 2 + tab.width / 2)
}

/** Selection, underline and scrolling of a strip whose template has a `.tab-strip` with a `.tab-item` and a `.tab-label` per tab. */
export function useTabStrip(options: () => TabStripOptions, onChange: (index: number) => void) {
  const component = getCurrentInstance()!.proxy
  const current = ref(options().modelValue)
  const scrollLeft = ref(0)
  /** Counted from the first tab's left edge, so that they hold wherever the strip is scrolled. */
  const labelSpans = ref<Span[]>([])
  let timer: ReturnType<typeof setTimeout> | undefined
  let wasHidden = false

  const labels = computed(() => {
    const { list, valueKey } = options()
    return list.map(entry => String((typeof entry === 'object' ? (entry as Record<string, unknown>)[valueKey] : entry) ?? ''))
  })
  const underline = computed(() => {
    const label = current.value < labels.value.length ? labelSpans.value[current.value] : undefined
    return label && underlineOf(label, options())
  })

  function reveal(tab: Span, view: Span) {
    const offset = offsetToReveal(tab, view, options().scrollThreshold)
    // An unchanged offset would not move a strip that the user has scrolled by hand since.
    if (offset !== undefined)
      scrollLeft.value = offset === scrollLeft.value ? offset + 0.1 : offset
  }

  function measure() {
    const query = uni.createSelectorQuery().in(component)
    query.select('.tab-strip').fields({ rect: true, size: true, scrollOffset: true }, () => {})
    query.selectAll('.tab-item').boundingClientRect()
    query.selectAll('.tab-label').boundingClientRect()
    query.exec(([strip, tabs, texts]: [Span & { scrollLeft: number } | null, Span[] | null, Span[] | null]) => {
      // A hidden strip has no widths.
      wasHidden = !strip || !tabs?.[0]?.width
      if (!strip || !tabs?.[0]?.width)
        return
      const fromFirst = ({ left, width }: Span) => ({ left: left - tabs[0].left, width })
      if (texts?.length === tabs.length)
        labelSpans.value = texts.map(fromFirst)
      const view = fromFirst(strip)
      // On the web the scroll offset changes only when a slide has ended, and a strip that is sent on before falls back to its beginning.
      if (Math.abs(view.left - strip.scrollLeft) > 1)
        measureSoon()
      else if (tabs[current.value])
        reveal(fromFirst(tabs[current.value]), view)
    })
  }

  function measureSoon() {
    clearTimeout(timer)
    timer = setTimeout(measure, SETTLING_MS)
  }

  function select(index: number) {
    if (index === current.value)
      return
    current.value = index
    onChange(index)
    nextTick(measure)
  }

  onMounted(measure)
  onShow(() => wasHidden && measureSoon())
  onScopeDispose(() => clearTimeout(timer))
  // Compared as a text: a page that renders anew must not pull back a strip that the user is scrolling.
  watch(() => labels.value.join('\n'), measureSoon, { immediate: true })
  watch(() => options().modelValue, (index) => {
    if (index !== current.value) {
      current.value = index
      measureSoon()
    }
  })

  return { labels, current, underline, scrollLeft, select, resize: measure }
}
