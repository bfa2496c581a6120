import { PlusOutlined } from '@ant-design/icons';
import { type KeyboardEvent, memo } from 'react';
import type { SchemaNode } from '../../contract';
import { useEditor } from '../context';
import { editorText } from '../editorText';
import { inLang } from '../schemaEditorUtils';
import { IconButton } from './IconButton';
import { NodeRow } from './NodeRow';
import { SubTree } from './SubTree';
import styles from './tree.module.css';
import { useOpen } from './useOpen';

const ROOT: readonly string[] = [];

/** The schema as a tree: the whole template, and its fields in the order that forms show them. */
export const SchemaTreeView = memo(({ data }: { data: SchemaNode }) => {
  const { Model, isMock } = useEditor();
  const isOpen = useOpen(ROOT, true);
  const names = Object.keys(data.properties ?? {});
  const addChild = () => {
    const key = ['properties'];
    Model.schema.setOpenValueAction({ key, value: true });
    Model.schema.addChildFieldAction({ key });
  };
  return (
    <table className={styles.tree} onKeyDown={walk}>
      <thead>
        <tr>
          <th className={styles.name}>{inLang('字段', 'Field')}</th>
          <th>{editorText('description')}</th>
          <th className={styles.type}>{inLang('类型', 'Type')}</th>
          <th className={styles.required}>{editorText('required')}</th>
          {isMock && <th>{editorText('mock')}</th>}
          <th className={styles.actions} />
        </tr>
      </thead>
      <tbody>
        <NodeRow
          path={ROOT}
          node={data}
          level={0}
          isOpen={isOpen}
          name={<span className={styles.whole}>{inLang('整个模板', 'Whole template')}</span>}
          required={
            <label>
              <input
                type="checkbox"
                checked={names.length > 0 && data.required?.length === names.length}
                onChange={({ target }) => Model.schema.requireAllAction({ required: target.checked, value: data })}
              />
              {editorText('checked_all')}
            </label>
          }
          actions={<IconButton text={editorText('add_child_node')} icon={<PlusOutlined />} onClick={addChild} />}
        />
        {isOpen && <SubTree node={data} path={ROOT} level={1} />}
      </tbody>
    </table>
  );
});

/** Up and down lead to the same box of the next row. */
function walk(event: KeyboardEvent<HTMLTableElement>): void {
  const { target, key, altKey, currentTarget } = event;
  if (altKey || (key !== 'ArrowUp' && key !== 'ArrowDown')) return;
  const cell = target instanceof HTMLElement ? target.dataset.cell : undefined;
  if (!cell) return;
  const boxes = [...currentTarget.querySelectorAll<HTMLElement>(`[data-cell="${cell}"]`)];
  const next = boxes[boxes.indexOf(target as HTMLElement) + (key === 'ArrowUp' ? -1 : 1)];
  if (!next) return;
  event.preventDefault();
  next.focus();
}
