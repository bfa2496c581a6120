import { Tree, type TreeDataNode } from 'antd';
import HoverTreeNode from '@/components/HoverTreeNode';
import type { Department } from '../service';

interface Props {
  /** The root, which isn't drawn itself. */
  tree: Department;
  /** Whose details are open. */
  activeID?: string;
  createHandler: (id: string) => void;
  deleteHandler: (id: string) => void;
  detailsHandler: (id: string) => void;
}

/** Departments below each other, with what can be done with the one under the pointer. */
export function DepartmentTree({ tree, activeID, ...handlers }: Props) {
  const nodes = (departments: readonly Department[]): TreeDataNode[] =>
    departments.map(({ id, content, children }) => ({
      key: id,
      title: <HoverTreeNode id={id} info={content.info.title} {...handlers} />,
      children: nodes(children),
    }));
  return (
    <Tree
      blockNode
      defaultExpandAll
      treeData={nodes(tree.children)}
      selectedKeys={activeID ? [activeID] : []}
      onSelect={(_, { node }) => handlers.detailsHandler(String(node.key))}
    />
  );
}
