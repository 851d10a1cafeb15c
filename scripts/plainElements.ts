import type { AttributeNode, DirectiveNode, NodeTransform } from '@vue/compiler-core'
import { ElementTypes, NodeTypes } from '@vue/compiler-core'

/** What the framework's components do, and a bare element does not. */
const NEEDS_COMPONENT = /^(?:hover.*|change:.*|animation|ref|selectable|space|decode)$/

function needsComponent(prop: AttributeNode | DirectiveNode) {
  if (prop.type === NodeTypes.ATTRIBUTE)
    return NEEDS_COMPONENT.test(prop.name)
  if (prop.name !== 'bind')
    return false
  // An object or a computed name may bind anything.
  return prop.arg?.type !== NodeTypes.SIMPLE_EXPRESSION || !prop.arg.isStatic || NEEDS_COMPONENT.test(prop.arg.content)
}

/**
 * On the web every `<view>` and `<text>` is a component that renders one element, and making these components
 * is much of the time that a page takes to render. This writes the element directly wherever that is the same.
 */
export const plainElements: NodeTransform = (node) => {
  if (node.type !== NodeTypes.ELEMENT)
    return
  const isBareText = node.tag === 'text' && node.children.every(child => child.type !== NodeTypes.ELEMENT)
  if ((node.tag === 'view' || isBareText) && !node.props.some(needsComponent)) {
    node.tag = `uni-${node.tag}`
    node.tagType = ElementTypes.ELEMENT
  }
}
