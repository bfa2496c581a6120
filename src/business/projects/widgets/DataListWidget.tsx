/*
 * Draws a table of document kinds, taken from the schema and `loanFlag`, with two columns of
 * numbers. The value is a flat list with one row per kind, matched by `code`; an entry replaces
 * its row and hands the whole new list to `control.change`.
 */
import { InputNumber } from 'antd';
import { useMemo } from 'react';
import { trStr } from '@/core/utilsI18n';
import type { Control } from '@/engine/contract';
import { widget } from '@/engine/frame';
import { DocumentKinds } from '@/files/checklists/DocumentKinds';
import type { PaperColumn } from '@/files/checklists/PaperTable';
import { type HandedIn, kindsIn } from '../dataList';

/** What a party of a project hands in: of each kind how many pieces, how many pages, and the files. */
export const DataListWidget = widget<readonly HandedIn[]>({
  title: ['资料清单（件数、页数、文件）', 'Documents with pieces, pages and files'],
  draw: (control) => <DataList control={control} />,
  keepsControl: true,
  labelAbove: true,
});

/**
 * A component of its own because it calls a hook.
 */
function DataList({ control }: { control: Control<readonly HandedIn[]> }) {
  const { props, disabled } = control;
  const { loanFlag = '', onMissing } = props.refData as { loanFlag?: string; onMissing?: (missing: number) => void };
  const kinds = useMemo(() => kindsIn(props.schema, loanFlag), [props.schema, loanFlag]);
  const counted = (title: string, field: 'number' | 'page'): PaperColumn => ({
    title,
    draw: ({ key, name }) => {
      const own = control.value?.find(({ code }) => code === key);
      // Only a missing number becomes a dash; 0 is shown as 0.
      return disabled ? (
        (own?.[field] ?? '–')
      ) : (
        <InputNumber
          min={0}
          precision={0}
          controls={false}
          value={own?.[field] ?? null}
          aria-label={`${name} ${title}`}
          onChange={(entered) => {
            const rows = props.value ?? [];
            // Keeps the other number of the row: page 5 entered on `{ code: 'A', number: 2 }`
            // gives both. A cleared field is null and is stored as undefined.
            const row = { ...rows.find(({ code }) => code === key), code: key, [field]: entered ?? undefined };
            control.change([...rows.filter(({ code }) => code !== key), row]);
          }}
        />
      );
    },
  });
  return (
    <DocumentKinds
      groups={[{ papers: kinds }]}
      isReadonly={disabled}
      onChange={onMissing}
      columns={[counted(trStr('件数', 'Pieces'), 'number'), counted(trStr('页数', 'Pages'), 'page')]}
    />
  );
}
