/** One line of the tree: a field, the rows of a list, or the whole template. */
import { CaretDownOutlined, CaretRightOutlined, EditOutlined, SettingOutlined } from '@ant-design/icons';
import { Select } from 'antd';
import type { CSSProperties, KeyboardEvent, ReactNode, Ref } from 'react';
import type { SchemaType } from '@/admin/templates/types';
import type { KeyPath, SchemaNode } from '../../contract';
import { askToLose } from '../askToLose';
import { useEditor } from '../context';
import { editorText } from '../editorText';
import { mockOf, mockValue } from '../mock';
import { inLang, SCHEMA_TYPE, SCHEMA_TYPE_DESCRIPTION, typeOf } from '../schemaEditorUtils';
import { IconButton } from './IconButton';
import { MockInput } from './MockInput';
import styles from './tree.module.css';
import { useActivity } from './useActivity';

/**
 * `path` leads to the node itself, not to its `properties`, and is empty for the whole template.
 * The handlers below append the attribute they change, such as `description` or `mock`.
 */
interface Props {
  path: KeyPath;
  node: SchemaNode;
  level: number;
  isOpen: boolean;
  /** The key, or what stands in its place. */
  name: ReactNode;
  /**
   * Left out for the rows of a list. An empty span then fills the cell, so the later cells keep
   * their columns.
   */
  required?: Required;
  /** What can be done besides opening the settings: `IconButton`s, drawn where the user is. */
  actions?: ReactNode;
  /**
   * Gets key presses from all controls within the row, since they bubble up to its outer element.
   */
  onKeyDown?: (event: KeyboardEvent) => void;
  ref?: Ref<HTMLDivElement>;
}

/**
 * The row only draws this box. Its owner decides what a tick means: one field in FieldRow, all
 * fields at the top in SchemaTreeView.
 */
interface Required {
  isOn: boolean;
  change: (isOn: boolean) => void;
  text: string;
  /** The text stands beside the box also at a desk, where the column has a title. */
  isNamed?: true;
}

/**
 * Edits go straight to the Model's schema actions, and the new values come back through `node`;
 * the row keeps no copy of them. Only the activity is its own state. At rest the type is a span
 * and the buttons are absent; when the pointer or focus comes in, the Select, the settings button
 * and `actions` are mounted. The inputs for the description and the required tick are there in
 * both states, so that the focus can move to them from another row.
 */
export function NodeRow({ path, node, level, isOpen, name, required, actions, onKeyDown, ref }: Props) {
  const { Model, isMock, showEdit, showAdv } = useEditor();
  // Whoever begins a template has to find how, and there is one such row.
  const { isActive, ...activity } = useActivity(!path.length);
  // The default keeps the input controlled when a node has no description; React would take
  // undefined for an uncontrolled input.
  const { description = '' } = node;
  const type = typeOf(node);
  // Decides about the expander and `aria-expanded`, which is left off where nothing can unfold.
  // Such nodes also get no button for a long description.
  const hasFields = type === 'object' || type === 'array';
  // Whether a node is open is stored under the path of its `properties`. useOpen builds the same
  // key, so both have to change together. For a list at `rows` this is `rows`, `properties`, while
  // its row for the items uses `rows`, `items`, `properties`.
  const place = [...path, 'properties'];

  return (
    <div
      ref={ref}
      role="treeitem"
      tabIndex={-1}
      aria-level={level + 1}
      aria-expanded={hasFields ? isOpen : undefined}
      className={styles.row}
      style={{ '--level': level } as CSSProperties}
      onKeyDown={onKeyDown}
      {...activity}
    >
      <div className={styles.name}>
        {hasFields ? (
          <button
            type="button"
            className={styles.expander}
            aria-label={isOpen ? inLang('收起', 'Fold') : inLang('展开', 'Unfold')}
            onClick={() => Model.schema.setOpenValueAction({ key: place, value: !isOpen })}
          >
            {isOpen ? <CaretDownOutlined /> : <CaretRightOutlined />}
          </button>
        ) : (
          <span className={styles.expander} />
        )}
        {name}
      </div>
      <div className={styles.description}>
        <input
          className={styles.box}
          data-cell="description"
          aria-label={editorText('description')}
          value={description}
          onChange={({ target }) =>
            Model.schema.changeValueAction({ key: [...path, 'description'], value: target.value })
          }
        />
        {isActive && !hasFields && (
          <IconButton
            text={inLang('编辑长文本', 'Edit as a long text')}
            icon={<EditOutlined />}
            onClick={() => showEdit(path, 'description', description, type)}
          />
        )}
      </div>
      <div className={styles.type}>
        {isActive ? (
          <Select<SchemaType>
            aria-label={inLang('类型', 'Type')}
            value={type}
            variant="filled"
            popupMatchSelectWidth={false}
            options={SCHEMA_TYPE.map((value, at) => ({ value, label: SCHEMA_TYPE_DESCRIPTION[at] }))}
            onChange={async (value) => {
              // The Select shows `type` from the node, so after a refusal it still has the old
              // type and nothing needs to be put back.
              if (await mayChangeType(node, value)) Model.schema.changeTypeAction({ key: [...path, 'type'], value });
            }}
          />
        ) : (
          <span>{SCHEMA_TYPE_DESCRIPTION[SCHEMA_TYPE.indexOf(type)]}</span>
        )}
      </div>
      {required ? (
        <label className={styles.required}>
          <input
            type="checkbox"
            aria-label={required.text}
            checked={required.isOn}
            onChange={({ target }) => required.change(target.checked)}
          />
          <span className={required.isNamed ? undefined : styles.word}>{required.text}</span>
        </label>
      ) : (
        <span />
      )}
      {isMock && (
        <div className={styles.mock}>
          <MockInput
            schema={node}
            isActive={isActive}
            onChange={(mock) => Model.schema.changeValueAction({ key: [...path, 'mock'], value: mockValue(mock) })}
            showEdit={() => showEdit(path, 'mock', mockOf(node), type)}
          />
        </div>
      )}
      <div className={styles.actions}>
        {isActive && (
          <>
            <IconButton
              text={editorText('adv_setting')}
              icon={<SettingOutlined />}
              onClick={() => showAdv(path, node)}
            />
            {actions}
          </>
        )}
      </div>
    </div>
  );
}

/** Fields go with a type that can't hold them. */
async function mayChangeType({ properties, items }: SchemaNode, wanted: SchemaType): Promise<boolean> {
  // An object has its fields in `properties`, a list of objects has them one step deeper in
  // `items.properties`. A node with neither gives an empty list.
  const fields = Object.keys(properties ?? items?.properties ?? {});
  // Between object and list no question is asked, nor for a node without fields. An object with 3
  // fields that is to become a string does ask, and names the 3.
  if (!fields.length || wanted === 'object' || wanted === 'array') return true;
  return askToLose({
    title: inLang('更改类型', 'Change the type'),
    content: inLang(`其中的 ${fields.length} 个字段将被删除。`, `The ${fields.length} fields in it will be deleted.`),
    okText: editorText('ok'),
  });
}
