interface Node<N> {
  id: string;
  children: N[];
}

/** The node with this id, the root among them. */
export function findNode<N extends Node<N>>(root: N, id: string | undefined): N | null {
  const queue = [root];
  for (const node of queue) {
    if (node.id === id) return node;
    queue.push(...node.children);
  }
  return null;
}

/** The list with the item right behind the element of that id, or at its end. */
export function insertAfter<E extends { id: string }>(list: readonly E[], id: string | undefined, item: E): E[] {
  const at = list.findIndex((one) => one.id === id);
  return at < 0 ? [...list, item] : list.toSpliced(at + 1, 0, item);
}

/** The tree with one node changed; without it when the change gives none. */
export function withNode<N extends Node<N>>(root: N, id: string, change: (node: N) => N | undefined): N {
  const children = root.children.flatMap((child) => {
    const changed = child.id === id ? change(child) : withNode(child, id, change);
    return changed ? [changed] : [];
  });
  return { ...root, children };
}
