/*
 * Imports rates from a workbook in two steps, with a preview between them. Choosing a file reads
 * its rows, judges them against the codes on offer and the stored rates, and keeps the result as
 * one state. The rates to send and the number of wrong rows are derived from that state. Importing
 * hands them to `kind.add` in one call, and closing with true lets the caller reload its list.
 */
import { useMemo, useState } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import type { Action } from '@/components/Actions';
import { Dialog } from '@/components/Dialog';
import { Nothing } from '@/components/Nothing';
import { StateMark } from '@/components/StateMark';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { addSheet, newWorkbook, saveWorkbook } from '@/files/workbook';
import { withCodes } from '@/lists/import/rows';
import { chooseWorkbook, readSheet } from '@/lists/import/sheet';
import { RowsView } from '@/lists/rows/RowsPage';
import { inPages, useRows } from '@/lists/rows/useRows';
import { paramUtil } from '../../paramUtil';
import type { ParamItem } from '../../types';
import { type ImportedRow, judge, ratesIn } from './importing';
import { offeredBy, type Rate, type RateKind } from './kinds';
import { figure } from './RateDialog';

/**
 * `levels` are the parameter items as they are in the store, still with those that are not valid.
 * `close(true)` means that something was stored; closing without it leaves the caller's list as it
 * is.
 */
interface Props {
  kind: RateKind;
  levels: readonly ParamItem[];
  close: (isDone?: boolean) => void;
}

/** Takes rates from a workbook: they are shown first, and then stored all or not at all. */
export const importRates = (kind: RateKind, levels: Props['levels'], onSaved: () => unknown): void =>
  void openDialog<boolean>((close) => <RateImport kind={kind} levels={levels} close={close} />).then(
    (isDone) => isDone && onSaved(),
  );

function RateImport({ kind, levels, close }: Props) {
  // Undefined until a file was read. The known rates are kept beside the rows, so that the
  // distances are worked out from the same rates the rows were judged by.
  const [read, setRead] = useState<{ fileName: string; rows: ImportedRow[]; known: Rate[] }>();
  // Leaves out the rows that are wrong or known already. The work is done again only when another
  // file is read, not at each drawing.
  const rates = useMemo(() => (read ? ratesIn(read.rows, read.known) : []), [read]);
  const wrong = read?.rows.filter((row) => row.wrong).length ?? 0;

  // Can be run again after a file was read, which is how a corrected workbook replaces the one
  // before.
  const choose = async () => {
    const file = await chooseWorkbook();
    // When no file was chosen, an earlier preview stays as it was.
    if (!file) return;
    const schema = schemaOf(kind);
    // The items are passed under the same `paramCode` that the schema names for the column `of`,
    // which ties the column to them. `judge` afterwards compares `of` with codes.
    const found = withCodes(await readSheet(file, schema), schema, { [kind.paramCode]: levels });
    // No conditions means the whole table. It is needed to find the rates that are replaced and,
    // for each new rate, the one before it.
    const known = await kind.read({});
    // Drops the levels that are disabled, so `judge` reports a row for one of them as an unknown
    // currency. `offeredBy` has already taken out the yuan.
    const codes = offeredBy(kind, levels).flatMap(({ value, disabled }) => (disabled ? [] : value));
    setRead({ fileName: file.name, rows: judge(found, codes, known), known });
  };
  // The button is disabled without rates, so `add` gets at least one. If it fails, the lines after
  // it don't run and the dialog stays open with its preview.
  const save = async () => {
    await kind.add(rates);
    message.success(trStr(`导入成功，共${rates.length}条`, `${rates.length} rates imported`));
    close(true);
  };
  // Choosing a file is the main action only until one was read; then the import takes over that
  // role.
  const actions: Action[] = [
    { text: trStr('下载模板', 'Empty workbook'), onClick: () => saveTemplate(kind) },
    { text: trStr('选择文件', 'Choose a file'), kind: read ? undefined : 'main', onClick: choose },
  ];
  // One wrong row holds back the whole file. A file in which every row is known already has
  // nothing to send and can't be imported either.
  const start: Action = {
    text: trStr('导入', 'Import'),
    kind: 'main',
    disabled: wrong > 0 || !rates.length,
    onClick: save,
  };
  return (
    <Dialog
      size="form"
      open
      title={`${trStr(...kind.title)}—${trStr('导入', 'Import')}`}
      mask={{ closable: false }}
      onCancel={() => close()}
      actions={read ? [...actions, start] : actions}
    >
      {read ? (
        <>
          <p role="status">{summaryOf(read.fileName, read.rows, rates.length, wrong)}</p>
          <Preview rows={read.rows} kind={kind} levels={levels} />
        </>
      ) : (
        <Nothing>
          {trStr(
            `请选择xlsx文件，第一行为：${Object.values(titlesOf(kind)).join('、')}`,
            `Choose an xlsx file with these titles in its first row: ${Object.values(titlesOf(kind)).join(', ')}`,
          )}
        </Nothing>
      )}
    </Dialog>
  );
}

/**
 * `count` is the number of rates that will be sent, including those that replace another. Of 10
 * rows with 3 known already, it is 7. The count of wrong rows goes first, because nothing is sent
 * while there are such rows.
 */
function summaryOf(fileName: string, { length }: readonly ImportedRow[], count: number, wrong: number): string {
  if (!length) return trStr(`${fileName}：文件中没有数据`, `${fileName}: the file holds no data`);
  return wrong
    ? trStr(
        `${fileName}：${wrong}行有误，请修改后重新选择文件`,
        `${fileName}: ${wrong} of ${length} rows are wrong. Mend them and choose the file again`,
      )
    : trStr(
        `${fileName}：共${length}行，将导入${count}行`,
        `${fileName}: ${count} of ${length} rows are new and will be imported`,
      );
}

/**
 * Shows the rows from memory in the same view that lists from the server use, page by page.
 */
function Preview({ rows: imported, kind, levels }: Pick<Props, 'kind' | 'levels'> & { rows: ImportedRow[] }) {
  // The id is the position in the file, taken before sorting, so it is unique even for repeated
  // rows. Sorting keeps the order of equals: if the second and fourth of four rows are wrong, the
  // order is 2, 4, 1, 3.
  const read = useMemo(
    () =>
      // What is wrong stands first.
      inPages(async () =>
        imported
          .map((row, at) => ({ ...row, id: String(at) }))
          .toSorted((one, other) => Number(Boolean(other.wrong)) - Number(Boolean(one.wrong))),
      ),
    [imported],
  );
  const rows = useRows(read, { conditions: {}, pageSize: 10 });
  const titles = titlesOf(kind);
  const nameOf = ({ rate }: ImportedRow) => paramUtil.display(levels, rate.of);
  // A wrong row can hold something other than a number, despite its type. It is shown as it was
  // read, so that the user can find it in the workbook.
  const rateIn = ({ rate }: ImportedRow) => (typeof rate.value === 'number' ? figure(rate.value) : rate.value);
  return (
    <RowsView
      rows={rows}
      nothing={<Nothing />}
      columns={[
        { key: 'of', title: titles.of, isFilling: true, render: (_, row) => nameOf(row) },
        { key: 'startDate', title: titles.startDate, width: 120, render: (_, { rate }) => rate.startDate },
        { key: 'value', title: titles.value, width: 112, align: 'right', render: (_, row) => rateIn(row) },
        { key: 'state', title: trStr('结果', 'Result'), width: 200, render: (_, row) => <Result row={row} /> },
      ]}
      card={(row) => ({
        name: nameOf(row),
        state: <Result row={row} />,
        lines: [{ text: row.rate.startDate, label: titles.value, value: rateIn(row) }],
        // A row of the preview has nothing to open.
        onTap: () => undefined,
      })}
    />
  );
}

/**
 * The order follows `judge`, which gives a wrong row no other mark and a known one no `replaces`.
 * What remains is either a rate that takes the place of another, shown with the old value, or a
 * new one.
 */
function Result({ row: { wrong, replaces, isKnown } }: { row: ImportedRow }) {
  if (wrong) return <StateMark kind="bad">{wrong}</StateMark>;
  if (isKnown) return <StateMark kind="over">{trStr('已有，不变', 'Known already')}</StateMark>;
  return replaces ? (
    <StateMark kind="waiting">
      {trStr(`替换 ${figure(replaces.value)}`, `Replaces ${figure(replaces.value)}`)}
    </StateMark>
  ) : (
    <StateMark kind="good">{trStr('新增', 'New')}</StateMark>
  );
}

/**
 * The order of the entries is the order of the columns in the empty workbook and in the hint on
 * the screen. The keys are those of `schemaOf`, so a title added here needs its property there.
 */
const titlesOf = (kind: RateKind) => ({
  of: trStr(...kind.of),
  startDate: trStr('启用日期', 'Start date'),
  value: trStr(...kind.value),
  description: trStr('说明', 'Remark'),
});

/** The columns of the workbook, which may come from somebody who uses the other language. */
const schemaOf = (kind: RateKind): DocumentSchema => ({
  type: 'object',
  properties: {
    of: {
      type: 'string',
      description: kind.of[0],
      enName: kind.of[1],
      uiSchema: { uiWidget: { widgetName: 'SelectParamWidget', uiConfig: { paramCode: kind.paramCode } } },
    },
    startDate: {
      type: 'string',
      description: '启用日期',
      enName: 'Start date',
      uiSchema: { uiWidget: { widgetName: 'DateWidget' } },
    },
    value: { type: 'number', description: kind.value[0], enName: kind.value[1] },
    description: { type: 'string', description: '说明', enName: 'Remark' },
  },
});

/**
 * Writes only the row of titles, in the language of the user. `schemaOf` carries both names of
 * each column, so the filled workbook can be read in either language.
 */
async function saveTemplate(kind: RateKind): Promise<void> {
  const workbook = await newWorkbook();
  const sheet = addSheet(workbook, trStr(...kind.title));
  sheet.addRow(Object.values(titlesOf(kind)));
  for (const column of sheet.columns) column.width = 16;
  await saveWorkbook(workbook, `${trStr(...kind.title)}-${trStr('导入', 'Import')}`);
}
