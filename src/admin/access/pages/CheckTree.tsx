import { Input, Tree } from 'antd';
import { useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { NameLink } from '@/lists/rows/RowsPage';
import { branchesWith, idsIn, type TransferNode } from './transfer';

interface Props {
  title: string;
  /** The title stands elsewhere already. */
  isAlone?: boolean;
  nodes: readonly TransferNode[];
  ticked: ReadonlySet<string>;
  onToggle: (node: TransferNode) => void;
  onOpen?: (id: string) => void;
  /** What a search leaves on show: whole branches, unless it says otherwise. */
  found?: typeof branchesWith;
}

const NONE: ReadonlySet<string> = new Set();

/** A tree whose nodes are ticked, with a search above it that keeps the ticks. */
export function CheckTree({ title, isAlone, nodes, ticked, onToggle, onOpen, found = branchesWith }: Props) {
  const [text, search] = useState('');
  const [closed, close] = useState(NONE);
  const shown = found(nodes, text);
  // In a whole branch, what was searched for has to stand out.
  const drawn = (name: string) => (text && name.includes(text) ? <b>{name}</b> : name);
  return (
    <section aria-label={title}>
      {!isAlone && <h2>{title}</h2>}
      <Input
        placeholder={trStr('搜索', 'Search')}
        aria-label={trStr(`搜索${title}`, `Search: ${title}`)}
        allowClear
        value={text}
        onChange={({ target }) => search(target.value)}
      />
      {shown.length ? (
        <Tree
          checkable
          checkStrictly
          selectable={false}
          treeData={shown}
          titleRender={({ key, title: name }) =>
            onOpen ? <NameLink onClick={() => onOpen(key)}>{drawn(name)}</NameLink> : drawn(name)
          }
          checkedKeys={{ checked: [...ticked], halfChecked: [] }}
          expandedKeys={idsIn(shown).filter((id) => !closed.has(id))}
          onExpand={(_, { node, expanded }) =>
            close(new Set(expanded ? [...closed].filter((id) => id !== node.key) : [...closed, node.key]))
          }
          onCheck={(_, { node }) => onToggle(node)}
        />
      ) : (
        <Nothing isInside>{text ? trStr('没有符合条件的内容', 'Nothing fits the search') : undefined}</Nothing>
      )}
    </section>
  );
}
