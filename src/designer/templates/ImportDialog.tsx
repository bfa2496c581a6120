/*
 * Lets the user compare templates read from files with the stored ones and import a selection. The
 * rows are taken over once, when the dialog opens, and split by status into sections; one list of
 * ticked rows serves all sections. On import the selection is worked out and confirmed, then
 * checked against a fresh reading of the stored templates, and only then written.
 * ComparedTemplates draws a section and opens the difference of a single template in a second
 * dialog.
 */
import { useCallback, useState } from 'react';
import { apiGetAll, apiUpdateTemplates } from '@/admin/templates';
import { Dialog } from '@/components/Dialog';
import { ComparedCode } from '@/components/editors';
import { Section } from '@/components/Section';
import { openDialog } from '@/core/dialogs';
import { ask, message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { sayFailed } from '@/engine/telling';
import { NameLink, RowsView } from '@/lists/rows/RowsPage';
import { useRows } from '@/lists/rows/useRows';
import { chosenOf, type ImportStatus, overtaken, type TemplateImportRow } from './importing';

interface Props {
  rows: readonly TemplateImportRow[];
  /**
   * Gets true only after a successful import; cancelling calls it without a value.
   */
  close: (isImported?: boolean) => void;
}

/**
 * The order here is the order of the sections. A status that is missing here would have its rows
 * shown nowhere.
 */
const STATUSES: readonly (readonly [status: ImportStatus, chinese: string, english: string])[] = [
  ['insert', '新增', 'New'],
  ['newer', '比现有模板新', 'Newer than the stored ones'],
  ['older', '比现有模板旧', 'Older than the stored ones'],
  ['equal', '与现有模板相同', 'The same as the stored ones'],
];

/**
 * The id is the position among the given rows, so it tells apart two rows with the same
 * uniqueCode.
 */
type Listed = TemplateImportRow & { id: string };

/** Shows how the templates of files compare with the stored ones, and imports those that are chosen. */
export function ImportDialog({ rows: given, close }: Props) {
  // The same code can stand in two files.
  const [rows] = useState(() => given.map((row, at): Listed => ({ ...row, id: String(at) })));
  // Built once from the rows in state, so each own list stays the same array while ticks change,
  // which ComparedTemplates relies on to keep its reader.
  const [parts] = useState(() =>
    STATUSES.map(([status, ...title]) => ({ status, title, own: rows.filter((row) => row.status === status) })),
  );
  // Holds the row objects themselves, of every status, starting with those that came in checked.
  const [ticked, tick] = useState(() => rows.filter(({ checked }) => checked));
  const store = async () => {
    // Ticks are matched by identity, so ticked must hold the very objects of rows, not copies. All
    // rows are handed over, also those that can't be ticked, and chosenOf picks from them.
    const chosen = chosenOf(rows.map((row) => ({ ...row, checked: ticked.includes(row) })));
    if (!chosen.length) {
      message.warning(trStr('导入的模板个数为0', 'There are no templates to import'));
      return;
    }
    // Whatever isn't new replaces a stored template: of 5 chosen with 2 of status insert, the
    // question names 2 added and 3 replaced.
    const added = chosen.filter(({ status }) => status === 'insert').length;
    const changed = chosen.length - added;
    const isSure = await ask({
      title: trStr('确认要导入模板吗?', 'Import the templates?'),
      content: trStr(
        `新增模板${added}个，修改模板${changed}个`,
        `${added} templates are added and ${changed} are replaced`,
      ),
    });
    if (!isSure) return;
    try {
      // Read again only after the confirmation, as others may have saved while the dialog was
      // open. A single overtaken template stops the whole import before anything is written.
      const others = overtaken(chosen, await apiGetAll());
      if (others.length) {
        const codes = others.join(nameSeparator());
        const said = trStr(`${codes} 已被他人修改，请重新比较`, `Somebody else has changed ${codes}: compare again`);
        // Thrown into the catch below, so a refusal is told in the same way as a failed request.
        throw new RequestFailure('refused', { said });
      }
      // Only the records from the files are sent, in one call, without the status and ticks of the
      // rows.
      await apiUpdateTemplates(chosen.map(({ importRecord }) => importRecord));
    } catch (error) {
      // The dialog stays open with its ticks, so the import can be tried again.
      sayFailed(trStr('导入失败', 'Import failure'), error);
      return;
    }
    message.success(trStr('导入成功', 'Import successful'));
    close(true);
  };
  return (
    <Dialog
      size="full"
      open
      title={trStr('批量导入', 'Import several')}
      onCancel={() => close()}
      actions={[{ text: trStr('导入', 'Import'), kind: 'main', onClick: store }]}
    >
      {parts.map(({ status, title: [chinese, english], own }) => {
        // A section reports only its own rows, while tick replaces the whole list, so the ticks of
        // the other sections are put back. With 2 newer and 1 older ticked, unticking one newer
        // row leaves 1 and 1.
        const others = ticked.filter((row) => row.status !== status);
        // Only for these two is there a decision to make; the other sections get neither ticks nor
        // a handler.
        const isChosen = status === 'newer' || status === 'older';
        return (
          own.length > 0 && (
            <Section key={status} title={`${trStr(chinese, english)} (${own.length})`}>
              <ComparedTemplates
                rows={own}
                ticked={isChosen ? ticked.filter((row) => row.status === status) : undefined}
                onTick={isChosen ? (chosen) => tick([...others, ...chosen]) : undefined}
              />
            </Section>
          )
        );
      })}
    </Dialog>
  );
}

interface PartProps {
  rows: readonly Listed[];
  /** Where the status alone decides, there is nothing to tick. */
  ticked?: readonly Listed[];
  /**
   * Receives the full new selection of this section, not just the row that changed.
   */
  onTick?: (rows: readonly Listed[]) => void;
}

function ComparedTemplates({ rows, ticked, onTick }: PartProps) {
  // The rows are in hand already; this only gives them the form of a reading from a server. The
  // function stays the same as long as rows does.
  const read = useCallback(async () => ({ dataArray: rows, count: rows.length }), [rows]);
  // One page holds everything. The size is never 0, since sections without rows aren't drawn.
  const shown = useRows<Listed>(read, { conditions: {}, pageSize: rows.length });
  const compare = trStr('比较不同', 'Compare the difference');
  return (
    <RowsView<Listed>
      rows={shown}
      nothing={null}
      isWhole
      columns={[
        { key: 'title', title: trStr('模板名称', 'Title'), isFilling: true, render: (_, { title }) => title },
        { key: 'uniqueCode', title: trStr('模板编码', 'Code'), width: 280, render: (_, { uniqueCode }) => uniqueCode },
        {
          key: 'stored',
          title: trStr('现有修改时间', 'Stored: changed'),
          width: 168,
          // Empty where nothing is stored under the code; such rows offer no comparison either.
          render: (_, { dbRecord }) => dbRecord?.alteredTime,
        },
        {
          key: 'imported',
          title: trStr('文件修改时间', 'File: changed'),
          width: 168,
          render: (_, { importRecord }) => importRecord.alteredTime,
        },
      ]}
      card={({ title, uniqueCode, dbRecord, importRecord }) => ({
        name: title,
        lines: [
          { text: uniqueCode, value: importRecord.alteredTime },
          // A tap on the card ticks it.
          ...(dbRecord && onTick
            ? [{ text: <NameLink onClick={() => void showDifference(dbRecord, importRecord)}>{compare}</NameLink> }]
            : []),
        ],
      })}
      selected={ticked}
      onSelect={onTick}
      operations={({ dbRecord, importRecord }) =>
        dbRecord
          ? [
              {
                text: compare,
                onClick: () => void showDifference(dbRecord, importRecord),
              },
            ]
          : []
      }
    />
  );
}

/**
 * Opens on top of the import dialog, whose ticks are untouched. The stored template is the side
 * before, the one from the file the side after.
 */
const showDifference = (stored: unknown, imported: unknown) =>
  openDialog((close) => (
    <Dialog size="full" open title={trStr('差异比较', 'Compare the difference')} footer={null} onCancel={() => close()}>
      <ComparedCode
        before={stored}
        after={imported}
        titles={[trStr('现有模板', 'Stored'), trStr('导入的模板', 'In the file')]}
      />
    </Dialog>
  ));
