/** How the styles look that a record's view names. */
export const recordStyles: Record<string, string | undefined> = {
  'container-txt-bold': 'strong-title',
  'container-txt-31-30-500': 'text-body text-ink font-500',
  'container-txt-7c-30': 'text-body text-ink-soft',
  'container-txt-7c-28': 'note',
  'container-txt-f66-30-bold': 'text-body text-danger-deep font-600',
  'btn-border-3ad': 'tint-accent',
  'btn-border-fcb': 'tint-caution',
  'btn-border-fda': 'tint-danger',
  'btn-border-3fc': 'tint-low',
}
