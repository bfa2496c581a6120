/*
 * Shows below a reference field which template and field it points to, and lets the user choose
 * them. The stored templates come from a context; the choice is kept in the field's own
 * `refSchema` and `refField`. An active or unfinished reference shows two boxes, any other one a
 * line of text. The edit button fetches the referenced definition, lays the field's own settings
 * over it and opens the advanced settings with the result.
 */
import { EditOutlined } from '@ant-design/icons';
import { Select } from 'antd';
import { sortBy } from 'lodash-es';
import { type CSSProperties, useContext } from 'react';
import { getSchemaFieldInfo, layOver } from '@/admin/templates';
import { fieldsInOrder } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import type { KeyPath } from '../../contract';
import { useEditor } from '../context';
import { StoredTemplates } from '../references';
import { inLang } from '../schemaEditorUtils';
import { IconButton } from './IconButton';
import styles from './tree.module.css';
import { useActivity } from './useActivity';

interface Props {
  path: KeyPath;
  field: FieldSchema;
  level: number;
}

/** Which field of which template a reference stands for. */
export function ReferenceRow({ path, field, level }: Props) {
  // The row takes the focus itself, since at rest it has no control inside that could be reached
  // by keyboard and make it active.
  const { isActive, ...activity } = useActivity();
  const templates = useContext(StoredTemplates);
  const { refSchema = '', refField = '' } = field;
  // Undefined while the templates aren't there yet or when none has this code. The row then shows
  // the bare codes, without titles.
  const template = templates?.find(({ uniqueCode }) => uniqueCode === refSchema);
  const referenced = template?.content.schema?.properties?.[refField];
  // Both halves are needed. With only a template chosen the boxes stay, even when the pointer has
  // left the row.
  const isChosen = refSchema && refField;
  return (
    <div
      role="treeitem"
      tabIndex={0}
      aria-level={level + 1}
      className={styles.reference}
      style={{ '--level': level } as CSSProperties}
      {...activity}
    >
      {inLang('引用自', 'Refers to')}
      {isActive || !isChosen ? (
        <ReferenceBoxes path={path} field={field} />
      ) : (
        <span>
          {labelOf(refSchema, template?.content.title)} / {labelOf(refField, referenced?.description)}
        </span>
      )}
    </div>
  );
}

/**
 * Trimming removes the space that a missing label leaves: `age` without one gives "age".
 */
const labelOf = (name: string, label = '') => `${name} ${label}`.trim();

function ReferenceBoxes({ path, field }: Omit<Props, 'level'>) {
  const { Model, showAdv } = useEditor();
  const templates = useContext(StoredTemplates);
  const { refSchema = '', refField = '' } = field;
  // The fields on offer belong to the chosen template; without one the second box has no options.
  const chosen = templates?.find(({ uniqueCode }) => uniqueCode === refSchema)?.content.schema;
  const change = (attribute: 'refSchema' | 'refField', value: string) =>
    Model.schema.changeValueAction({ key: [...path, attribute], value });

  const openDetail = async () => {
    // Fetched at the click, so the text at rest and the boxes don't depend on it. A rejected
    // request ends in `tellFailure` at the button, a missing field in the message here.
    const definition = await getSchemaFieldInfo(refSchema, refField);
    if (definition) showAdv(path, layOver(definition, field), field);
    else message.error(inLang('引用的字段不存在', 'The referenced field does not exist'));
  };

  // Typing searches the label, which holds the code and the title, so either finds the option.
  // Below, an empty choice is turned into undefined, because the Select shows its placeholder only
  // then.
  const box = { showSearch: { optionFilterProp: 'label' }, popupMatchSelectWidth: false };
  return (
    <>
      <Select
        {...box}
        aria-label={inLang('引用的模板', 'Referenced template')}
        placeholder={inLang('模板', 'Template')}
        value={refSchema || undefined}
        loading={!templates}
        options={sortBy(
          templates?.map(({ uniqueCode, content }) => ({
            value: uniqueCode,
            label: labelOf(uniqueCode, content.title),
          })),
          'label',
        )}
        onChange={(code) => {
          // A field name belongs to its template, so a new template clears it. Without that the
          // reference would pair the new template with a field of the old one. The row counts as
          // unfinished until a field is chosen.
          change('refSchema', code);
          change('refField', '');
        }}
      />
      <Select
        {...box}
        aria-label={inLang('引用的字段', 'Referenced field')}
        placeholder={inLang('字段', 'Field')}
        value={refField || undefined}
        options={fieldsInOrder(chosen ?? {}).map(([name, { description }]) => ({
          value: name,
          label: labelOf(name, description),
        }))}
        onChange={(name) => change('refField', name)}
      />
      {refSchema && refField && (
        <IconButton
          text={inLang('修改引用的字段', 'Change the referenced field here')}
          icon={<EditOutlined />}
          onClick={() => void openDetail().catch(tellFailure)}
        />
      )}
    </>
  );
}
