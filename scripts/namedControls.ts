import type { Plugin } from 'vite'

const FRAMEWORK = /\/uni-h5\/dist\/uni-h5\.es\.js(?:\?|$)/

/** A place in the framework's code, and what is added behind it. */
const ADDITIONS: [place: string, addition: string][] = [
  // The picture's own element carries its name, or is marked as decoration.
  ['img.draggable = props2.draggable;', 'img.alt = "";'],
  // As a property the label no longer lands on the wrapper of an <input> or <textarea>.
  ['validator: (value) => !!~INPUT_MODES.indexOf(value)\n    },', 'ariaLabel: String,'],
  ['useAutoFocus(props2, fieldRef);', 'watch([fieldRef, () => props2.ariaLabel || props2.placeholder], ([field, label]) => field?.setAttribute("aria-label", label));'],
  ['"onClick": onPageHeadBackButton', ', "role": "button", "aria-label": "返回"'],
  // A keyboard can scroll only what it can reach.
  ['"ref": main,\n        "style": mainStyle.value,', '"tabindex": "0",'],
  ['"class": "uni-modal"', ', "role": "alertdialog", "aria-label": title || "提示"'],
  ['"class": "uni-modal__btn uni-modal__btn_default",', '"role": "button",'],
  ['"class": "uni-modal__btn uni-modal__btn_primary",', '"role": "button",'],
]

/** Gives roles and names to the elements that the web framework makes by itself, where no template reaches. */
export function namedControls(): Plugin {
  return {
    name: 'kestova:named-controls',
    enforce: 'pre',
    transform(code, id) {
      if (!FRAMEWORK.test(id))
        return
      return ADDITIONS.reduce((changed, [place, addition]) => {
        if (changed.split(place).length !== 2)
          this.error(`The framework has changed: it no longer has exactly one ${place}`)
        return changed.replace(place, `${place} ${addition}`)
      }, code)
    },
  }
}
