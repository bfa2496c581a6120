/*
 * Reads Chinese and English texts from a workbook, compares them with the dictionary, shows the
 * differences in up to three tables and stores them on demand. Choosing a file sets the rows,
 * comparing sets the lists, and the import button appears once the lists hold something. The work
 * behind each button runs through `attempt`, which marks the component busy and turns a failure
 * into the message shown. Storing compares both before and after the import, so the tables then
 * show what is still left.
 */
import { Alert, Button, Flex, Typography } from 'antd';
import { Component, type ReactNode } from 'react';
import { ComparedText } from '@/components/ComparedText';
import { InnerTable } from '@/components/table/InnerTable';
import { classifyLangs, importLangsInfo, init, type LangComparison, refreshLangs } from '@/core/dictionary';
import type { FormValues } from '@/core/documents';
import { type LangEntry, trStr } from '@/core/utilsI18n';
import { chooseWorkbook, readSheet } from '@/lists/import/sheet';

/**
 * The result of a comparison: the entries that are new, those whose English has changed, and new
 * ones whose English another entry has already.
 */
type Lists = ReturnType<typeof classifyLangs>;

interface Told {
  type: 'success' | 'error' | 'info';
  title: string;
}

interface State {
  /** The rows of the workbook. */
  rows: LangEntry[];
  /** What of them the dictionary doesn't hold; unknown while the dictionary can't be read. */
  lists?: Lists;
  /**
   * The last outcome; the hint about the column names shows until there is one.
   */
  told?: Told;
  isBusy: boolean;
}

/** Compares the rows of a workbook with the dictionary, and stores what is new and what has changed. */
export class LangsImport extends Component<{ onStored: () => void }, State> {
  override state: State = { rows: [], isBusy: false };

  private readonly choose = () =>
    this.attempt(async () => {
      // No file means that the user cancelled; the rows and tables on screen stay.
      const file = await chooseWorkbook();
      if (!file) return;
      const rows = entriesOf(await readSheet(file, {}));
      // The old lists go before the comparison starts, so they never stand beside the rows of
      // another file. If the comparison then fails, the rows remain without lists, and the button
      // to compare again appears.
      this.setState({ rows, lists: undefined, told: undefined });
      if (rows.length) await this.compare(rows);
      else
        throw new Error(trStr('文件中没有Chinese、English两列的数据', 'The file has no columns Chinese and English'));
    });

  /**
   * Uses the rows already read, so the user needn't choose the file a second time.
   */
  private readonly compareAgain = () => this.attempt(() => this.compare(this.state.rows));

  private async compare(rows: LangEntry[]): Promise<void> {
    // The dictionary is fetched anew for each comparison instead of relying on an earlier copy.
    const lists = classifyLangs(rows, await refreshLangs());
    this.setState({ lists, told: { type: 'info', title: summaryOf(rows.length, sizeOf(lists)) } });
  }

  private readonly store = () =>
    this.attempt(async () => {
      // Somebody else may have stored some of them meanwhile.
      const lists = classifyLangs(this.state.rows, await refreshLangs());
      // The failure becomes a value rather than an exception, because the steps below must run
      // after a broken import, too.
      const failure = await importLangsInfo(lists.added, lists.changed, lists.addedForKnownEnglish).then(
        () => undefined,
        (error: Error) => error,
      );
      // How far a broken import came, only the dictionary can tell.
      const stored = await refreshLangs().catch(() => undefined);
      // Undefined when the dictionary couldn't be read. The tables then disappear and the button
      // to compare again takes the place of the import.
      const left = stored && classifyLangs(this.state.rows, stored);
      this.setState({ lists: left, told: outcomeOf(sizeOf(lists), left && sizeOf(left), failure) });
      // Runs after a failed import as well, since part of the entries may have been stored; the
      // same holds for onStored.
      await init();
      this.props.onStored();
    });

  /**
   * Catches what the step throws, so the handlers never reject and isBusy is always taken back.
   * Rows and lists stay as the step left them.
   */
  private async attempt(step: () => Promise<void>): Promise<void> {
    this.setState({ isBusy: true });
    await step().catch((error: Error) => this.setState({ told: { type: 'error', title: error.message } }));
    this.setState({ isBusy: false });
  }

  override render(): ReactNode {
    const { rows, lists, told, isBusy } = this.state;
    const size = lists ? sizeOf(lists) : 0;
    // Rows count as unsaved during work, while the comparison is unknown, or while entries are
    // left to import. Five rows that are all in the dictionary give size 0, and nothing is
    // unsaved.
    const isUnsaved = rows.length > 0 && (isBusy || !lists || size > 0);
    return (
      <Flex data-unsaved={isUnsaved || undefined} vertical gap="middle" style={{ padding: '12px 16px' }}>
        <Flex wrap gap="small">
          <Button disabled={isBusy} onClick={this.choose}>
            {trStr('选择工作簿', 'Choose a workbook')}
          </Button>
          {rows.length > 0 && !lists && (
            <Button loading={isBusy} onClick={this.compareAgain}>
              {trStr('重新比较', 'Compare again')}
            </Button>
          )}
          {lists && size > 0 && (
            <Button type="primary" loading={isBusy} onClick={this.store}>
              {trStr(`导入${size}条`, `Import ${size} entries`)}
            </Button>
          )}
        </Flex>
        {!told && (
          <Typography.Text type="secondary">
            {trStr(
              '工作簿的第一行为列名：Chinese、English',
              'The first row of the workbook names the columns: Chinese, English',
            )}
          </Typography.Text>
        )}
        {told && <Alert showIcon {...told} />}
        {lists && (
          <>
            <Rows title={trStr('新增', 'New')} rows={lists.added} texts={{ [trStr('英文', 'English')]: englishOf }} />
            <Rows
              title={trStr('修改', 'Changed')}
              rows={lists.changed}
              texts={{
                // Both columns compare the same two texts in opposite directions: this one marks
                // what the import would take away, the next one what it would add.
                [trStr('现有英文', 'English now')]: (row) => (
                  <ComparedText text={storedIn(row).English} other={englishOf(row)} mark="del" />
                ),
                [trStr('导入的英文', 'English in the workbook')]: (row) => (
                  <ComparedText text={englishOf(row)} other={storedIn(row).English} mark="ins" />
                ),
              }}
            />
            <Rows
              title={trStr('新增，英文与其他词条相同', 'New, with the English of another entry')}
              rows={lists.addedForKnownEnglish}
              texts={{
                [trStr('英文', 'English')]: englishOf,
                // English is the same on both sides here, so the Chinese text of the stored entry
                // tells the two apart.
                [trStr('英文相同的词条', 'The other entry')]: (row) => storedIn(row).Chinese,
              }}
            />
          </>
        )}
      </Flex>
    );
  }
}

interface RowsProps {
  title: string;
  rows: LangComparison[];
  /** What stands beside the Chinese text, by the titles of the columns. */
  texts: Record<string, (row: LangComparison) => ReactNode>;
}

/**
 * Draws nothing for an empty list. The Chinese text serves as the row's key, so it has to be
 * unique within a list.
 */
const Rows = ({ title, rows, texts }: RowsProps) =>
  rows.length > 0 && (
    <InnerTable
      tableLayout="fixed"
      title={() => `${title} (${rows.length})`}
      rowKey={({ importRecord }) => importRecord.Chinese ?? ''}
      dataSource={rows}
      pagination={{ hideOnSinglePage: true, showSizeChanger: false }}
      columns={[
        { key: 'Chinese', title: trStr('中文', 'Chinese'), render: (_, { importRecord }) => importRecord.Chinese },
        ...Object.entries(texts).map(([text, draw]) => ({
          key: text,
          title: text,
          render: (_: unknown, row: LangComparison) => draw(row),
        })),
      ]}
    />
  );

const englishOf = ({ importRecord }: LangComparison) => importRecord.English ?? '';
/**
 * The empty texts come first, so stored ones replace them; without a dbRecord the spread adds
 * nothing and both stay empty.
 */
const storedIn = ({ dbRecord }: LangComparison) => ({ Chinese: '', English: '', ...dbRecord?.content.formData });

/**
 * Adds up all the lists: 2 new, 1 changed and 3 with known English make 6.
 */
const sizeOf = (lists: Lists) => Object.values(lists).flat().length;

/** A list exported in Chinese has Chinese headers. */
const entriesOf = (rows: readonly FormValues[]): LangEntry[] =>
  rows
    .map((row) => ({ Chinese: textOf(row.Chinese ?? row.中文), English: textOf(row.English ?? row.英文) }))
    .filter(({ Chinese, English }) => Chinese || English);

/**
 * A missing cell stays undefined instead of becoming the word "undefined", which would pass the
 * filter above. A number becomes text, so 0 turns into "0" and its row is kept.
 */
const textOf = (value: unknown) => (value === undefined ? undefined : String(value));

/**
 * `open` is the number of entries that can be imported: with 10 rows and 4 of them open, the
 * message speaks of 6 that are left out.
 */
const summaryOf = (rows: number, open: number) =>
  trStr(
    `共${rows}行，其中${rows - open}行重复、缺少中文或英文、或词典中已有`,
    `${rows} rows, of which ${rows - open} are repeated, incomplete or in the dictionary already`,
  );

/** What became of the entries that were to be stored; `left` of them are not in the dictionary, if that is known. */
function outcomeOf(wanted: number, left: number | undefined, failure: Error | undefined): Told {
  const reason = failure?.message ?? '';
  // Must come before the next test, where an unknown `left` would pass for success although the
  // import failed.
  if (left === undefined && failure) {
    return {
      type: 'error',
      title: trStr(
        `导入未完成：${reason}。请重新比较，以确认哪些词条已导入`,
        `The import is incomplete: ${reason}. Compare again to see which entries were stored`,
      ),
    };
  }
  // Zero left is a success even if the import reported a failure, as the dictionary holds
  // everything. An unknown `left` gets here only when the import itself went through.
  if (!left) return { type: 'success', title: trStr(`已导入${wanted}条`, `${wanted} entries imported`) };
  // Some entries are still missing: with 10 wanted and 3 left, the message says 7 imported and 3
  // not.
  return {
    type: 'error',
    title: trStr(
      `已导入${wanted - left}条，${left}条未导入：${reason}`,
      `${wanted - left} entries imported, ${left} not imported: ${reason}`,
    ),
  };
}
