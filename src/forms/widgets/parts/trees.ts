import { isNil } from 'lodash-es';

export type TreeRecord = Record<string, unknown>;
export type TreeNode = TreeRecord & { children: TreeNode[] };

/**
 * Arranges records by their `id` and `parentId`. Those without a parent stand at the top; those whose parents lead
 * nowhere, or back to themselves, are left out.
 */
export function initTree(
  records: readonly TreeRecord[],
  parentId: unknown = null,
  nodeOf: (record: TreeRecord, index: number) => TreeRecord = (record) => record,
): TreeNode[] {
  const keyOf = (id: unknown) => (isNil(id) ? '' : `id ${id}`);
  const below = new Map<string, TreeRecord[]>();
  for (const node of records.map(nodeOf)) {
    const key = keyOf(node.parentId);
    below.set(key, [...(below.get(key) ?? []), node]);
  }
  const childrenOf = (id: unknown, above: readonly unknown[]): TreeNode[] =>
    (below.get(keyOf(id)) ?? []).map((node) => {
      const isLeaf = isNil(node.id) || above.includes(String(node.id));
      return { ...node, children: isLeaf ? [] : childrenOf(node.id, [...above, String(node.id)]) };
    });
  return childrenOf(parentId, []);
}
