import type { BarSeriesOption, CandlestickSeriesOption, CustomSeriesOption, LineSeriesOption, PieSeriesOption, RadarSeriesOption, ScatterSeriesOption } from 'echarts/charts'
import type { DataZoomComponentOption, GridComponentOption, LegendComponentOption, RadarComponentOption, TooltipComponentOption } from 'echarts/components'
import type { ComposeOption } from 'echarts/core'
import { BarChart, CandlestickChart, CustomChart, LineChart, PieChart, RadarChart, ScatterChart } from 'echarts/charts'
import { DataZoomInsideComponent, GridComponent, LegendPlainComponent, MarkAreaComponent, MarkLineComponent, TooltipComponent } from 'echarts/components'
import { init, registerPreprocessor, setPlatformAPI, throttle, use } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'

// Whatever is listed here is downloaded before the first chart shows. Dials and rings are drawn with `useMeasuredCanvas`.
use([
  CanvasRenderer,
  LineChart,
  BarChart,
  PieChart,
  RadarChart,
  ScatterChart,
  CandlestickChart,
  CustomChart,
  GridComponent,
  TooltipComponent,
  LegendPlainComponent,
  DataZoomInsideComponent,
  MarkLineComponent,
  MarkAreaComponent,
])

// A chart has one canvas. From its threshold on, ECharts would draw a series on a second one, and the whole chart stays blank.
// uni-echarts registers this for every chart anew, but ECharts never lets go of such a function, nor it of its chart's page.
registerPreprocessor(({ series = [] }) => ([series].flat() as object[]).forEach(each => Object.assign(each, { progressive: 0, progressiveThreshold: Infinity })))

/** What uni-echarts calls. Handing it the whole module would keep the rest in the bundle. */
export const echarts = { init, registerPreprocessor() {}, setPlatformAPI, throttle }

/** Import it with `import type`: anything more puts ECharts into the page's first load. */
export type ChartOption = ComposeOption<
  | LineSeriesOption | BarSeriesOption | PieSeriesOption | RadarSeriesOption
  | ScatterSeriesOption | CandlestickSeriesOption | CustomSeriesOption
  | GridComponentOption | RadarComponentOption | TooltipComponentOption | LegendComponentOption | DataZoomComponentOption
>

/** The bar, point or slice that was tapped. */
export interface ChartItem {
  seriesIndex: number
  dataIndex: number
  name: string
}

/** The first and the last category that a zoomed chart shows. */
export interface ChartWindow {
  startValue: number
  endValue: number
}

/** What to change in a chart that the user has zoomed or dragged. */
export type AfterZoom = (window: ChartWindow) => ChartOption
