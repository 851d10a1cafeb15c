import type { AttributeNode, ElementNode, NodeTransform, TemplateChildNode } from '@vue/compiler-core'
import { NodeTypes } from '@vue/compiler-core'

/** Any other tag may be or hold a control, which a screen reader could not reach inside a button. */
const PLAIN_TAGS = /^(?:view|text|image|template)$/

function directiveOf(node: ElementNode, directive: string, argument: string) {
  return node.props.find(prop => prop.type === NodeTypes.DIRECTIVE && prop.name === directive && prop.arg?.type === NodeTypes.SIMPLE_EXPRESSION && prop.arg.content === argument)
}

const attributeOf = (node: ElementNode, name: string) => node.props.find((prop): prop is AttributeNode => prop.type === NodeTypes.ATTRIBUTE && prop.name === name)
const has = (node: ElementNode, name: string) => !!(attributeOf(node, name) ?? directiveOf(node, 'bind', name))

/** A bare `@click.stop` only keeps a tap from the mask behind. */
function takesTaps(node: ElementNode) {
  const listener = directiveOf(node, 'on', 'click')
  return listener?.type === NodeTypes.DIRECTIVE && !!listener.exp
}

function mayHoldControl(node: TemplateChildNode): boolean {
  return node.type === NodeTypes.ELEMENT && (!PLAIN_TAGS.test(node.tag) || takesTaps(node) || node.children.some(mayHoldControl))
}

function impliedBy(node: ElementNode): Record<string, string> {
  if (node.tag === 'button')
    return { role: 'button' }
  if (takesTaps(node) && !mayHoldControl({ ...node, props: [] }))
    return { role: 'button' }
  if (node.tag === 'image')
    return has(node, 'aria-label') ? { role: 'img' } : { 'aria-hidden': 'true' }
  if (attributeOf(node, 'class')?.value?.content.split(/\s+/).includes('section-title'))
    return { 'role': 'heading', 'aria-level': '2' }
  return {}
}

/**
 * Tells screen readers what an element is, unless its author has: a `<button>`, and whatever takes a tap and holds
 * no other control, is a button; a `section-title` is a heading; an `<image>` without `aria-label` is decoration.
 * `roleAttribute` is the platform's word for a role.
 */
export function roles(roleAttribute: 'role' | 'aria-role'): NodeTransform {
  return (node, { filename }) => {
    // A library's icon listens for taps whether or not anyone wants them.
    if (node.type !== NodeTypes.ELEMENT || (filename.includes('node_modules') && node.tag === 'view'))
      return
    if (!has(node, 'role') && !has(node, roleAttribute) && !has(node, 'aria-hidden')) {
      for (const [name, content] of Object.entries(impliedBy(node)))
        node.props.push({ type: NodeTypes.ATTRIBUTE, name, nameLoc: node.loc, value: { type: NodeTypes.TEXT, content, loc: node.loc }, loc: node.loc })
    }
    const role = attributeOf(node, 'role')
    if (role)
      role.name = roleAttribute
  }
}
