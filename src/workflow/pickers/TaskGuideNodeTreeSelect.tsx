import { Input, Tree } from 'antd';
import { type Key, useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { dispatch, getState } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import '../models/taskguide';

/** The server's nodes have `id`, `name` and `leaf`; those that the owner begins with may be written the other way. */
interface ServerNode {
  id?: string;
  key?: string;
  name?: string;
  title?: string;
  leaf?: boolean;
  isleaf?: boolean;
}

interface ChosenNode {
  /** Its text. */
  value?: string;
  id?: string;
}

interface Props {
  title: string;
  /** The first level. */
  userGroupTreeRoot: readonly ServerNode[];
  /** Empty where nothing was chosen, with empty texts for the wish to leave the field empty, nothing on "cancel". */
  closeModal: (node?: ChosenNode) => void;
}

interface DrawnNode {
  key: string;
  title: string;
  isLeaf: boolean;
  children?: DrawnNode[];
}

const drawn = ({ id, key, name, title, leaf, isleaf }: ServerNode): DrawnNode => ({
  key: id ?? key ?? '',
  title: name ?? title ?? '',
  isLeaf: leaf ?? isleaf ?? false,
});

/** Chooses a node of a tree whose levels are read as they are opened. */
export function TaskGuideNodeTreeSelect({ title, userGroupTreeRoot, closeModal }: Props) {
  const [nodes, setNodes] = useState(() => userGroupTreeRoot.map(drawn));
  const [chosen, choose] = useState<ChosenNode>({});
  const [text, setText] = useState('');

  const load = async ({ key, children }: { key: Key; children?: unknown[] }) => {
    if (children) return;
    await dispatch({ type: 'taskguide/getChildrens', parentId: String(key), conditions: 'null' });
    const found = getState().taskguide.userGroupTreeChild.map(drawn);
    setNodes((before) => withChildren(before, String(key), found));
  };
  return (
    <Dialog
      size="form"
      open
      title={title}
      onCancel={() => closeModal()}
      actions={[
        { text: trStr('返回空值', 'Leave empty'), onClick: () => closeModal({ value: '', id: '' }) },
        { text: trStr('确定', 'OK'), kind: 'main', onClick: () => closeModal(chosen) },
      ]}
    >
      <Input
        allowClear
        placeholder={trStr('请输入节点名进行检索', 'Search by name')}
        value={text}
        onChange={({ target }) => setText(target.value)}
      />
      <Tree
        treeData={matching(nodes, text.trim())}
        loadData={load}
        selectedKeys={chosen.id ? [chosen.id] : []}
        onSelect={(_, { node }) => choose({ value: node.title, id: node.key })}
      />
    </Dialog>
  );
}

const withChildren = (nodes: readonly DrawnNode[], key: string, found: DrawnNode[]): DrawnNode[] =>
  nodes.map((node) => {
    if (node.key === key) return { ...node, children: found };
    return node.children ? { ...node, children: withChildren(node.children, key, found) } : node;
  });

/** Of what is loaded: the nodes with the text, and those above them. */
const matching = (nodes: readonly DrawnNode[], text: string): DrawnNode[] =>
  nodes.flatMap((node) => {
    const children = node.children && matching(node.children, text);
    return node.title.includes(text) || children?.length ? [{ ...node, children }] : [];
  });
