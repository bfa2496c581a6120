import { flatTree, leavesOf as leavesIn } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';

/** What is given and what isn't, as two views of one tree. */
export interface TransferNode {
  key: string;
  title: string;
  /** Can't be ticked. */
  disabled?: boolean;
  children: TransferNode[];
}

/** A menu or a permission; their names are texts of the system. */
export interface Grantable {
  id: string;
  name: string;
  children?: readonly Grantable[];
}

export const nodesOf = (records: readonly Grantable[]): TransferNode[] =>
  records.map(({ id, name, children = [] }) => ({ key: id, title: trStr(name), children: nodesOf(children) }));

type Ids = ReadonlySet<string>;
const union = (one: Ids, other: Ids) => new Set([...one, ...other]);
const without = (one: Ids, other: Ids) => new Set([...one].filter((id) => !other.has(id)));

export const idsIn = (nodes: readonly TransferNode[]): string[] => flatTree(nodes).map(({ key }) => key);

/** The nodes with one of these ids, and all that stand above them. */
export const treeWith = (nodes: readonly TransferNode[], ids: Ids): TransferNode[] =>
  nodes.flatMap((node) => {
    const children = treeWith(node.children, ids);
    return children.length || ids.has(node.key) ? [{ ...node, children }] : [];
  });

/** Gives the ticked nodes, and what stands above them; or takes them back, but for what others stand below. */
export function move(nodes: readonly TransferNode[], given: Ids, ticked: Ids, isGiving: boolean): Set<string> {
  const kept = isGiving ? union(given, ticked) : without(given, ticked);
  return new Set(idsIn(treeWith(nodes, kept)));
}

/** A tick counts for all that stands below, and says nothing of what stands above. */
export function tick(node: TransferNode, ticked: Ids): Set<string> {
  const branch = new Set(idsIn([node]));
  return ticked.has(node.key) ? without(ticked, branch) : union(ticked, branch);
}

/** The branches on top that hold the text somewhere, whole. */
export const branchesWith = (nodes: readonly TransferNode[], text: string): TransferNode[] =>
  nodes.filter((node) => flatTree([node]).some(({ title }) => title.includes(text)));

/** The nodes that hold the text; those below one that doesn't take its place. */
export const nodesWith = (nodes: readonly TransferNode[], text: string): TransferNode[] =>
  nodes.flatMap((node) => {
    const children = nodesWith(node.children, text);
    return node.title.includes(text) ? [{ ...node, children }] : children;
  });

/** What a grant names: the given nodes without given ones below them. */
export const leavesOf = (nodes: readonly TransferNode[], given: Ids): string[] =>
  leavesIn(treeWith(nodes, given)).map(({ key }) => key);
