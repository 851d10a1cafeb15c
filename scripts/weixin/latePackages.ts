/**
 * What is too big to be copied into every package that uses it gets a package of its own, which WeChat downloads when it is
 * first needed. Each line names a package and the files of src/, without their endings, through which the app enters it.
 *
 * A module must be reached by `import()`. A component takes properties and sends events, but no `ref`; its owner has
 * `useLateCode` download one of the package's modules first, since only that can be tried again.
 */
export const latePackages: Record<string, string[]> = {
  'package-watch': ['bluetooth/runtime/WatchRuntime'],
  'package-chart': ['components/charts/ChartHost/ChartCanvas', 'components/charts/ChartHost/echarts'],
  'package-calendar': ['components/pickers/MonthCalendar/lunarDayName'],
}
