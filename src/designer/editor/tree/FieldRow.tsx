/*
 * Draws the row of one field and carries out what its key box, its buttons and Alt with an arrow
 * key ask for: adding, renaming, moving and deleting. The drawing itself is left to NodeRow, which
 * gets the key box, the required tick and the buttons as props. The operations come from a hook
 * that looks up the sibling fields in the editor's state when the user acts, and then calls the
 * schema actions of the shared Model. Renaming and deleting wait for the user's agreement, while
 * adding and moving happen at once.
 */
import { ArrowDownOutlined, ArrowUpOutlined, DeleteOutlined, LinkOutlined, PlusOutlined } from '@ant-design/icons';
import { type KeyboardEvent, useRef } from 'react';
import { fieldsInOrder } from '@/admin/templates/fields';
import type { TemplateRecord } from '@/admin/templates/types';
import { message } from '@/core/notices';
import type { KeyPath, SchemaNode } from '../../contract';
import { useEditor, useEditorState } from '../context';
import { editorText } from '../editorText';
import { titlesOf, useAgreement } from '../references';
import { openKey } from '../SchemaEditorStore';
import { getData, inLang, typeOf } from '../schemaEditorUtils';
import { AddFieldMenu } from './AddFieldMenu';
import { IconButton } from './IconButton';
import { KeyBox } from './KeyBox';
import { keepInSight } from './keepInSight';
import { NodeRow } from './NodeRow';
import styles from './tree.module.css';

interface Props {
  /** The path of the parent's `properties`. */
  prefix: KeyPath;
  name: string;
  /**
   * Equals `prefix` followed by `name`. FieldBranch memoizes it, so that it stays the same array
   * between renders.
   */
  path: KeyPath;
  field: SchemaNode;
  level: number;
  isOpen: boolean;
  isRequired: boolean;
  /** The templates whose fields refer to this one. */
  referencedBy: readonly TemplateRecord[];
}

/** A field with all that can be done to it. */
export function FieldRow({ prefix, name, path, field, level, isOpen, isRequired, referencedBy }: Props) {
  const { schema } = useEditor().Model;
  // Picks out the row that the store holds as the next one; KeyBox then takes the focus and
  // selects the key. With no next row the comparison stops at undefined, before a key is built.
  const isNext = useEditorState(({ next }) => next !== undefined && next === openKey(path));
  const row = useRef<HTMLDivElement>(null);
  const operations = useFieldOperations(prefix, name, field);
  // keepInSight measures the row before and after this call and scrolls by the difference, so the
  // action has to be dispatched synchronously in it.
  const move = (to: 'up' | 'down') => keepInSight(row.current, () => operations.move(to));

  const onKeyDown = (event: KeyboardEvent) => {
    // Arrows without Alt bubble up to the tree's `walk`, which in turn leaves those with Alt
    // alone, so a key press is answered in one place.
    if (!event.altKey || (event.key !== 'ArrowUp' && event.key !== 'ArrowDown')) return;
    event.preventDefault();
    move(event.key === 'ArrowUp' ? 'up' : 'down');
  };

  return (
    <NodeRow
      ref={row}
      path={path}
      node={field}
      level={level}
      isOpen={isOpen}
      onKeyDown={onKeyDown}
      name={
        <>
          <KeyBox name={name} isNext={isNext} rename={operations.rename} />
          {referencedBy.length > 0 && (
            <span
              className={styles.referred}
              title={[inLang('被以下模板引用：', 'Referred to by:'), ...titlesOf(referencedBy)].join('\n')}
            >
              <LinkOutlined /> {referencedBy.length}
            </span>
          )}
        </>
      }
      required={{
        isOn: isRequired,
        change: (required) => schema.enableRequireAction({ prefix, name, required }),
        text: editorText('required'),
      }}
      actions={
        <>
          {typeOf(field) === 'object' ? (
            <AddFieldMenu prefix={prefix} name={name} />
          ) : (
            <IconButton
              text={editorText('add_sibling_node')}
              icon={<PlusOutlined />}
              onClick={() => schema.addFieldAction({ prefix, name })}
            />
          )}
          <IconButton
            text={inLang('上移 (Alt+↑)', 'Move up (Alt+↑)')}
            icon={<ArrowUpOutlined />}
            onClick={() => move('up')}
          />
          <IconButton
            text={inLang('下移 (Alt+↓)', 'Move down (Alt+↓)')}
            icon={<ArrowDownOutlined />}
            onClick={() => move('down')}
          />
          <IconButton text={inLang('删除', 'Delete')} icon={<DeleteOutlined />} onClick={operations.remove} />
        </>
      }
    />
  );
}

/** What can be typed again in a moment goes without a question. */
const TYPED = new Set(['type', 'description', 'orderNum']);

function useFieldOperations(prefix: KeyPath, name: string, field: SchemaNode) {
  const { Model } = useEditor();
  const { schema } = Model;
  const agreed = useAgreement(prefix);
  // A function and not a value: each call reads the current state, so a check sees the fields as
  // they are when the user acts, not as they were at the last render.
  const siblings = () => getData(Model.getState().data, prefix) as Record<string, SchemaNode>;
  // The filter drops a missing description, so `age` alone gives "age", and with the description
  // "Years" it gives "age Years".
  const label = [name, field.description].filter(Boolean).join(' ');

  return {
    async rename(value: string) {
      // An emptied box counts as settled: KeyBox forgets what was typed and shows the old key, and
      // no action is called.
      if (!value) return true;
      // Testing for an object, and not just for a value, lets a key such as `toString` through,
      // which each plain object inherits as a function. Returning false keeps the typed text in
      // the box after Enter.
      if (typeof siblings()[value] === 'object') {
        message.error(`The field "${value}" already exists.`);
        return false;
      }
      const question = {
        title: inLang(`将字段 ${label} 改名为 ${value}`, `Rename the field ${label} to ${value}`),
        okText: inLang('改名', 'Rename'),
      };
      // True is returned after a refusal too. The box then drops the typed text and falls back to
      // `name`, which is still the old key.
      if (await agreed(name, question)) schema.changeNameAction({ value, prefix, name });
      return true;
    },

    async remove() {
      // A field with only `type` and `description` is deleted without a mention of loss. One
      // further key, such as `mock` or `properties`, is enough to add the warning.
      const question = {
        title: inLang(`删除字段 ${label}`, `Delete the field ${label}`),
        okText: inLang('删除', 'Delete'),
        loss: Object.keys(field).every((key) => TYPED.has(key))
          ? undefined
          : inLang('它的设置将一并删除。', 'Its settings go with it.'),
      };
      if (!(await agreed(name, question))) return;
      schema.deleteItemAction({ key: [...prefix, name], data: field });
    },

    move(to: 'up' | 'down') {
      // The place counts in display order. Of three fields the first has place 0 and can't go up,
      // the last has place 2 and can't go down; both get a message and the data stays as it is.
      const place = inOrderOf(siblings()).indexOf(name);
      const last = Object.keys(siblings()).length - 1;
      if (place === (to === 'up' ? 0 : last)) {
        message.error(
          to === 'up'
            ? inLang('已经到顶了.', 'This is the first field.')
            : inLang('已经到底了.', 'This is the last field.'),
        );
        return;
      }
      const item = { key: [...prefix, name], data: field };
      if (to === 'up') schema.upItemAction(item);
      else schema.downItemAction(item);
      schema.changCountAction({});
    },
  };
}

/**
 * Goes by fieldsInOrder, as the tree does, because the order of the object's own keys may differ
 * from what the user sees.
 */
const inOrderOf = (properties: Record<string, SchemaNode>) => fieldsInOrder({ properties }).map(([name]) => name);
