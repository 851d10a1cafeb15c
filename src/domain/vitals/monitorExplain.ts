/** A section of the page that explains a metric: a paragraph, or a list of lines. */
export type MonitorExplainSection = { title: string } & ({ type: 'text', content: string } | { type: 'list', content: string[] })
