/** The folders of src/ that hold screens, besides pages/. Each is a sub-package of the mini-programme. */
export const pagePackages = [
  'package-health',
  'package-mine',
  'health',
  'subpage',
  'program',
  'shop',
  'info',
  'chat',
  'setting',
  'package-health-self',
  'package-login',
  'package-other',
  'package-watch',
]
