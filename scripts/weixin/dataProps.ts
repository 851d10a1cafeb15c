import type { NodeTransform } from '@vue/compiler-core'
import { ElementTypes, NodeTypes } from '@vue/compiler-core'

function camelised(name: string) {
  return name.startsWith('data-') ? name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase()) : name
}

/** In WeChat `data-type` on a component's tag would go into its dataset and never reach the property `dataType`. */
export const dataProps: NodeTransform = (node) => {
  if (node.type !== NodeTypes.ELEMENT || node.tagType !== ElementTypes.COMPONENT)
    return
  for (const prop of node.props) {
    if (prop.type === NodeTypes.ATTRIBUTE)
      prop.name = camelised(prop.name)
    else if (['bind', 'model'].includes(prop.name) && prop.arg?.type === NodeTypes.SIMPLE_EXPRESSION && prop.arg.isStatic)
      prop.arg.content = camelised(prop.arg.content)
  }
}
