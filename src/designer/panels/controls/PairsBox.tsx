/*
 * Edits a record of texts as lines of name and value, and leaves any other value to JsonBox. The
 * lines are kept in local state because a record can hold neither a line without a name nor two
 * lines with the same one; only the record made from them goes out through change. As long as the
 * state still yields the stored value, the state is drawn; when the value was changed from
 * elsewhere, the lines are built anew from it.
 */
import { MinusCircleOutlined, PlusOutlined } from '@ant-design/icons';
import { Button, Input } from 'antd';
import { isEqual, isPlainObject } from 'lodash-es';
import { useState } from 'react';
import { inLang } from '../../editor/schemaEditorUtils';
import styles from '../panels.module.css';
import type { Control } from './contract';
import { NameBox } from './names';
import { JsonBox } from './values';

type Pair = readonly [name: string, value: string];

/**
 * An empty record counts as flat. One member that isn't a text is enough to send the whole value
 * to JsonBox.
 */
const isFlat = (value: unknown): value is Record<string, unknown> =>
  isPlainObject(value) && Object.values(value as object).every((one) => typeof one === 'string');

/**
 * Of two lines with one name the later wins: [['a', '1'], ['', 'x'], ['a', '2']] gives { a: '2' }.
 */
const recordOf = (pairs: readonly Pair[]) => Object.fromEntries(pairs.filter(([name]) => name));

/** Names with texts, a line each. What is more than that stays JSON. */
export const PairsBox: Control = (box) => {
  const { id, value, change } = box;
  // The state comes before the early return because hooks must run in the same order at each
  // render, even when the value turns from flat into something else.
  const [typed, type] = useState<readonly Pair[]>([]);
  if (value !== undefined && !isFlat(value)) return <JsonBox {...box} />;
  // A line whose name is still to be typed isn't stored.
  const pairs = isEqual(recordOf(typed), value ?? {}) ? typed : (Object.entries(value ?? {}) as Pair[]);
  // The state takes the lines first, whether or not the record differs. Adding a blank line to {
  // a: '1' } thus shows the line without calling change, and removing the last named line passes
  // undefined instead of {}.
  const write = (next: readonly Pair[]) => {
    type(next);
    const record = recordOf(next);
    if (!isEqual(record, value ?? {})) change(Object.keys(record).length ? record : undefined);
  };
  return (
    <div className={styles.pairs}>
      {pairs.map(([name, text], at) => {
        const replace = (pair: Pair) => write(pairs.with(at, pair));
        return (
          <div key={at}>
            <NameBox
              {...box}
              id={at ? `${id}${at}` : id}
              value={name}
              change={(typed) => replace([String(typed ?? ''), text])}
            />
            <Input
              aria-label={inLang('值', 'Value')}
              value={text}
              onChange={({ target }) => replace([name, target.value])}
            />
            <Button
              type="text"
              aria-label={inLang('删除', 'Remove')}
              icon={<MinusCircleOutlined />}
              onClick={() => write(pairs.toSpliced(at, 1))}
            />
          </div>
        );
      })}
      <Button
        id={pairs.length ? undefined : id}
        type="dashed"
        icon={<PlusOutlined />}
        onClick={() => write([...pairs, ['', '']])}
      >
        {inLang('添加', 'Add')}
      </Button>
    </div>
  );
};
