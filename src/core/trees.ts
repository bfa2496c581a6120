interface Node {
  children?: readonly object[] | null;
}

/** All nodes in the order in which a tree shows them. `others` names further lists of nodes that a node may hold. */
export const flatTree = <N extends Node>(nodes: readonly N[] | null | undefined, ...others: (keyof N)[]): N[] =>
  (nodes ?? []).flatMap((node) => [
    node,
    ...(['children', ...others] as const).flatMap((list) => flatTree(node[list] as readonly N[] | null, ...others)),
  ]);

/** The nodes that hold no others. */
export const leavesOf = <N extends Node>(nodes: readonly N[]): N[] =>
  flatTree(nodes).filter(({ children }) => !children?.length);
