/*
 * Draws the whole schema as a tree: a line of titles, a row for the template itself and, while
 * that is open, the fields below it through SubTree. The top row is an ordinary NodeRow with an
 * empty path, whose tick stands for all top fields at once. Key presses from the rows bubble up to
 * one handler on the tree, which moves the focus between rows.
 */
import { type KeyboardEvent, memo } from 'react';
import type { SchemaNode } from '../../contract';
import { useEditor } from '../context';
import { editorText } from '../editorText';
import { inLang } from '../schemaEditorUtils';
import { AddChildButton } from './AddFieldMenu';
import { NodeRow } from './NodeRow';
import { SubTree } from './SubTree';
import styles from './tree.module.css';
import { useOpen } from './useOpen';

/**
 * One constant array, so that the paths memoized from it further down keep their identity between
 * renders.
 */
const ROOT: readonly string[] = [];

/** The schema as a tree: the whole template, and its fields in the order that forms show them. */
export const SchemaTreeView = memo(({ data }: { data: SchemaNode }) => {
  const { Model, isMock } = useEditor();
  const isOpen = useOpen(ROOT, true);
  // The tick at the top compares the number of these with the length of `required`: 3 of 3 is on,
  // 2 of 3 is off, and a template without fields is off too.
  const names = Object.keys(data.properties ?? {});
  return (
    <div className={isMock ? `${styles.tree} ${styles.withMock}` : styles.tree}>
      <div className={styles.titles}>
        <span>{inLang('字段', 'Field')}</span>
        <span>{editorText('description')}</span>
        <span>{inLang('类型', 'Type')}</span>
        <span>{editorText('required')}</span>
        {isMock && <span>{editorText('mock')}</span>}
      </div>
      <div role="tree" onKeyDown={walk}>
        <NodeRow
          path={ROOT}
          node={data}
          level={0}
          isOpen={isOpen}
          name={<span className={styles.whole}>{inLang('整个模板', 'Whole template')}</span>}
          required={{
            isOn: names.length > 0 && data.required?.length === names.length,
            change: (required) => Model.schema.requireAllAction({ required, value: data }),
            text: editorText('checked_all'),
            isNamed: true,
          }}
          actions={<AddChildButton path={ROOT} />}
        />
        {isOpen && <SubTree node={data} path={ROOT} level={1} />}
      </div>
    </div>
  );
});

/** Up and down lead to the same box of the next row. */
function walk(event: KeyboardEvent<HTMLElement>): void {
  const { target, key, altKey, currentTarget } = event;
  if (altKey || (key !== 'ArrowUp' && key !== 'ArrowDown')) return;
  // Only the boxes for key and description carry this mark; in a Select or on a button the arrows
  // keep their usual effect.
  const cell = target instanceof HTMLElement ? target.dataset.cell : undefined;
  if (!cell) return;
  // Document order is the order on the screen, and folded fields aren't mounted, so they are
  // passed over.
  const boxes = [...currentTarget.querySelectorAll<HTMLElement>(`[data-cell="${cell}"]`)];
  // From the first box up gives index -1 and from the last one down the index behind the end; both
  // find undefined, and the focus stays.
  const next = boxes[boxes.indexOf(target as HTMLElement) + (key === 'ArrowUp' ? -1 : 1)];
  if (!next) return;
  event.preventDefault();
  next.focus();
}
