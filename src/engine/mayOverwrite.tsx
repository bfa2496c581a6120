/*
 * Compares the user's version of a document and somebody else's with the state before both, and
 * has the user decide where they clash. Each dispute gets its labels and field schema from
 * placeOf, then becomes a table row in which textOf draws both values. Without a dispute nobody is
 * asked; otherwise the answer of the dialog is the result.
 */
import type { ReactNode } from 'react';
import { nameFieldOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { type Dispute, disputesIn } from '@/core/documents/merging';
import { ask } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { FieldText } from './FieldText';
import { labelOf } from './formItem';
import styles from './mayOverwrite.module.css';

interface Sides {
  before: FormValues;
  mine: FormValues;
  theirs: FormValues;
}

/** Asks whose changes count where two people changed the same fields; true as well where they didn't. */
export async function mayOverwrite({ before, mine, theirs }: Sides, schema: DocumentSchema = {}): Promise<boolean> {
  // The order of the two records counts: placeOf takes the first list that holds the row, so a row
  // is numbered as it stands in the user's version, and `before` helps with one that the user
  // deleted.
  const disputes = disputesIn(before, mine, theirs).map((dispute) => ({
    dispute,
    ...placeOf(dispute, schema, [mine, before]),
  }));
  if (!disputes.length) return true;
  return ask({
    width: 560,
    title: trStr('单据已被他人修改', 'Somebody else has changed the document'),
    content: (
      <>
        {trStr(
          '您和他人都修改了以下内容，是否以您填写的为准？',
          'You have both changed this. Is your version to count?',
        )}
        <table className={styles.disputes}>
          <thead>
            <tr>
              <td />
              <th>{trStr('您填写的', 'Yours')}</th>
              <th>{trStr('他人保存的', 'Theirs')}</th>
            </tr>
          </thead>
          <tbody>
            {disputes.map(({ dispute: { path, mine, theirs }, labels, field }) => (
              <tr key={path.join()}>
                <th>{labels.join(' · ')}</th>
                {[mine, theirs].map((value, side) => (
                  <td key={side}>{textOf(value, field, path)}</td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </>
    ),
    okText: trStr('以我的为准', 'Save mine'),
    cancelText: trStr('暂不保存', 'Do not save yet'),
  });
}

interface Place {
  labels: string[];
  /** None for a whole row. */
  field?: FieldSchema;
}

/**
 * Where a dispute stands, in the words of the form: the field, and in a list the row before it. A row that the user has
 * deleted is called as it was.
 */
function placeOf(
  { path: [name = '', row, inRow] }: Dispute,
  { properties }: DocumentSchema,
  known: readonly FormValues[],
): Place {
  const field = properties?.[name] ?? {};
  const label = labelOf({ schema: field, label: name });
  // A side whose value isn't a list is left out. With no list on either side the dispute is
  // labelled by its field alone.
  const lists = known.flatMap(({ [name]: rows }) => (Array.isArray(rows) ? [rows as FormValues[]] : []));
  if (row === undefined || !lists.length) return { labels: [label], field };
  const fields = { properties: field.items?.properties };
  const isThis = ({ id }: FormValues) => id === row;
  const rows = lists.find((some) => some.some(isThis)) ?? [];
  const at = rows.findIndex(isThis);
  // Without a name field, or with an empty name, the position is used, counted from 1: `b` in [a,
  // b] has index 1 and becomes row 2.
  const rowName = String(rows[at]?.[nameFieldOf(fields) ?? ''] || trStr(`第${at + 1}行`, `row ${at + 1}`));
  if (inRow === undefined) return { labels: [label, rowName] };
  const cell = fields.properties?.[inRow] ?? {};
  return { labels: [label, rowName, labelOf({ schema: cell, label: inRow })], field: cell };
}

/**
 * No field means a whole row, of which only its fate is told: undefined stands for deleted,
 * anything else for changed. An empty value of a field becomes a dash.
 */
function textOf(value: unknown, field: FieldSchema | undefined, path: readonly string[]): ReactNode {
  if (!field) return value === undefined ? trStr('已删除', 'Deleted') : trStr('已修改', 'Changed');
  const name = path.at(-1) ?? '';
  return isEmptyValue(value) ? '–' : <FieldText {...{ name, field, formData: { [name]: value }, refData: {} }} />;
}
