import { DownOutlined, LeftOutlined, RightOutlined, UpOutlined } from '@ant-design/icons';
import { Button, Input, Tree } from 'antd';
import { useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import { NameLink } from '@/lists/rows/RowsPage';
import styles from './access.module.css';
import { branchesWith, idsIn, move, type TransferNode, tick, treeWith } from './transfer';

interface Props {
  leftTitle: string;
  rightTitle: string;
  /** Both sides together. */
  nodes: readonly TransferNode[];
  /** The ids of what stands at the right, with all that stands above it. */
  given: ReadonlySet<string>;
  onChange: (given: ReadonlySet<string>) => void;
  /** Shows what stands in the tree. */
  onOpen?: (id: string) => void;
}

const NONE: ReadonlySet<string> = new Set();

/** Two trees: what can be given at the left, what is given at the right. */
export function TreeTransfer({ leftTitle, rightTitle, nodes, given, onChange, onOpen }: Props) {
  const isPhone = usePhone();
  const [left, tickLeft] = useState(NONE);
  const [right, tickRight] = useState(NONE);
  const free = new Set(idsIn(nodes).filter((id) => !given.has(id)));
  const go = (isGiving: boolean) => {
    onChange(move(nodes, given, isGiving ? left : right, isGiving));
    (isGiving ? tickLeft : tickRight)(NONE);
  };
  return (
    <div className={styles.transfer}>
      <Side title={leftTitle} nodes={treeWith(nodes, free)} ticked={left} onTick={tickLeft} onOpen={onOpen} />
      <div className={styles.moves}>
        <Button
          aria-label={trStr('分配', 'Give')}
          icon={isPhone ? <DownOutlined /> : <RightOutlined />}
          disabled={!left.size}
          onClick={() => go(true)}
        />
        <Button
          aria-label={trStr('收回', 'Take back')}
          icon={isPhone ? <UpOutlined /> : <LeftOutlined />}
          disabled={!right.size}
          onClick={() => go(false)}
        />
      </div>
      <Side title={rightTitle} nodes={treeWith(nodes, given)} ticked={right} onTick={tickRight} onOpen={onOpen} />
    </div>
  );
}

interface SideProps extends Pick<Props, 'onOpen'> {
  title: string;
  nodes: readonly TransferNode[];
  ticked: ReadonlySet<string>;
  onTick: (ticked: ReadonlySet<string>) => void;
}

function Side({ title, nodes, ticked, onTick, onOpen }: SideProps) {
  const [text, search] = useState('');
  const [closed, close] = useState(NONE);
  const shown = branchesWith(nodes, text);
  return (
    <section aria-label={title}>
      <h2>{title}</h2>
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
          titleRender={onOpen && (({ key, title: name }) => <NameLink onClick={() => onOpen(key)}>{name}</NameLink>)}
          checkedKeys={{ checked: [...ticked], halfChecked: [] }}
          expandedKeys={idsIn(shown).filter((id) => !closed.has(id))}
          onExpand={(_, { node, expanded }) =>
            close(new Set(expanded ? [...closed].filter((id) => id !== node.key) : [...closed, node.key]))
          }
          onCheck={(_, { node }) => onTick(tick(node, ticked))}
        />
      ) : (
        <Nothing isInside>{text ? trStr('没有符合条件的内容', 'Nothing fits the search') : undefined}</Nothing>
      )}
    </section>
  );
}
