import { type ESTree, parseSync, Visitor } from 'vite';

export interface ScannedSource {
  /** The text keys written in the file; "*" replaces the computed parts of a template literal. */
  keys: string[];
  /** The specifiers of its static imports, types excepted. */
  imports: string[];
}

/** Props, properties and constants that hold a text key. */
const keyHolder = /^i18n$|^textKey$|TextKey$/;

/** Functions that take a text key first, or after the `i18n` slice. */
const keyTaker = /^(translate|translateCustom|notifyRequireLogin|notifyRequireRegistration)$/;

function literalsOf(node: ESTree.Node | null | undefined): string[] {
  switch (node?.type) {
    case 'Literal':
      // A value with spaces is a plain text, which labels show as it is.
      return typeof node.value === 'string' && /^\S+$/.test(node.value) ? [node.value] : [];
    case 'TemplateLiteral':
      return [node.quasis.map(({ value }) => value.raw).join('*')];
    case 'ConditionalExpression':
      return [node.consequent, node.alternate].flatMap(literalsOf);
    case 'LogicalExpression':
      return [node.left, node.right].flatMap(literalsOf);
    case 'JSXExpressionContainer':
    case 'ParenthesizedExpression':
      return literalsOf(node.expression);
    case 'AssignmentPattern':
      return literalsOf(node.right);
    default:
      return [];
  }
}

function nameOf(node: ESTree.Node): string {
  if (node.type === 'MemberExpression') return nameOf(node.property);
  return node.type === 'Identifier' || node.type === 'JSXIdentifier' ? node.name : '';
}

export function scanSource(path: string, source: string): ScannedSource {
  const keys: string[] = [];
  const imports: string[] = [];
  const collect = (holder: ESTree.Node, value: ESTree.Node | null) => {
    if (keyHolder.test(nameOf(holder))) keys.push(...literalsOf(value));
  };
  new Visitor({
    JSXAttribute: ({ name, value }) => collect(name, value),
    Property: ({ key, value }) => collect(key, value),
    VariableDeclarator: ({ id, init }) => collect(id, init),
    CallExpression({ callee, arguments: [first, second] }) {
      if (!keyTaker.test(nameOf(callee))) return;
      keys.push(...literalsOf(first && nameOf(first) === 'i18n' ? second : first));
    },
    ImportDeclaration({ source, importKind }) {
      if (importKind !== 'type') imports.push(source.value);
    },
    ExportNamedDeclaration({ source, exportKind }) {
      if (source && exportKind !== 'type') imports.push(source.value);
    },
    ExportAllDeclaration: ({ source }) => void imports.push(source.value),
  }).visit(parseSync(path, source).program);
  return { keys, imports };
}
