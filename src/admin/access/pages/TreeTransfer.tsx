/*
 * Moves ticked entries between two trees that are cut from the same nodes. What is given belongs
 * to the caller: a move computes a new set, reports it through `onChange`, and both trees follow
 * once the caller passes it back as `given`. Only the ticks are kept here, separately for each
 * side.
 */
import { DownOutlined, LeftOutlined, RightOutlined, UpOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import { useState } from 'react';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import styles from './access.module.css';
import { CheckTree } from './CheckTree';
import { idsIn, move, type TransferNode, tick, treeWith } from './transfer';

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

/**
 * One empty set serves as the start and as the reset of both sides, so it must never be changed in
 * place.
 */
const NONE: ReadonlySet<string> = new Set();

/** Two trees: what can be given at the left, what is given at the right. */
export function TreeTransfer({ leftTitle, rightTitle, nodes, given, onChange, onOpen }: Props) {
  const isPhone = usePhone();
  const [left, tickLeft] = useState(NONE);
  const [right, tickRight] = useState(NONE);
  // The left side is derived and not stored: with the ids a, b and c and b given, a and c are
  // free.
  const free = new Set(idsIn(nodes).filter((id) => !given.has(id)));
  // `isGiving` picks the side whose ticks are moved. Those ticks are cleared afterwards, as their
  // entries have left that side; the ticks of the other side stay.
  const go = (isGiving: boolean) => {
    onChange(move(nodes, given, isGiving ? left : right, isGiving));
    (isGiving ? tickLeft : tickRight)(NONE);
  };
  return (
    <div className={styles.transfer}>
      <CheckTree
        title={leftTitle}
        nodes={treeWith(nodes, free)}
        ticked={left}
        onToggle={(node) => tickLeft(tick(node, left))}
        onOpen={onOpen}
      />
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
      <CheckTree
        title={rightTitle}
        nodes={treeWith(nodes, given)}
        ticked={right}
        onToggle={(node) => tickRight(tick(node, right))}
        onOpen={onOpen}
      />
    </div>
  );
}
