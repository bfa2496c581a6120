/** A customer's reports: the list, and in its place whatever is opened from it. */
import { PlusOutlined } from '@ant-design/icons';
import { Select } from 'antd';
import { type ReactNode, useRef, useState } from 'react';
import { askToDelete } from '@/components/askToDelete';
import { BusyButton } from '@/components/BusyButton';
import { Field } from '@/components/Fields';
import { openRecord } from '@/components/RecordDialog';
import { Section } from '@/components/Section';
import { usePhone } from '@/core/device';
import { type SortFactor, strict, whereForm } from '@/core/documents';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { OPERATION } from '@/engine';
import { ActionButton } from '@/lists/ActionButton';
import type { ListColumn, ListRow, QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { versionColumn } from '@/lists/versionColumns';
import { importSuite } from '../importing';
import { isSamePanes, merge, prepared } from '../merging';
import { isAnalysis } from '../panes';
import { CUSTOMER_SUITE, NON_HOSPITAL, SUITES, type Suite, suiteName, TEMPLATE_SUITES } from '../suites';
import { exportCsv, exportSuite } from '../workbook';
import { CustomerSuite, MergedSuite } from './CustomerSuite';
import { useSuiteParams } from './params';
import { SuiteVersions } from './SuiteVersions';
import styles from './suite.module.css';

export interface SuiteListProps {
  custId: string;
  /** False lets reports be entered and changed. */
  suiteReadOnly?: boolean | 0 | 1;
  /** Reports are only read and compared here, whoever looks. */
  isForAnalysis?: boolean;
  /** The list stands in the page of the customer. */
  isInside?: boolean;
}

/**
 * What stands in place of the list; undefined means the list itself. A suite with `id` is a stored
 * one, with `templateId` a new one.
 */
type Shown =
  | { page: 'suite'; id?: string; templateId?: string; readonly?: boolean }
  | { page: 'versions'; id: string }
  | { page: 'merged'; merged: Suite };

/**
 * Shows either the list or one opened page, never both. Comparing and exporting share one path:
 * `merged` fetches and joins the selected reports, then `analyse` shows the result or `exported`
 * writes it to a file.
 */
export function SuiteList({ custId, suiteReadOnly, isForAnalysis, isInside }: SuiteListProps): ReactNode {
  const params = useSuiteParams();
  const [shown, show] = useState<Shown>();
  const [selected, select] = useState<readonly ListRow[]>([]);
  const [hasCsv, setHasCsv] = useState(false);
  const list = useRef<QueryListHandle>(null);
  const isPhone = usePhone();
  // Only an explicit false or 0 permits editing; when `suiteReadOnly` is left out, the list is
  // read-only.
  const canEdit = (suiteReadOnly === false || suiteReadOnly === 0) && !isForAnalysis;

  const goBack = () => {
    // The list is drawn anew, with nothing selected.
    select([]);
    show(undefined);
  };
  // This return has to stay below the hooks above, which must run in the same order at every
  // drawing.
  if (shown) {
    const opened = <Opened shown={shown} custId={custId} onBack={goBack} />;
    return isInside ? <div className={styles.inside}>{opened}</div> : opened;
  }

  const nameOf = (row: ListRow) => suiteName(row.content?.formData ?? {}, params);
  // `readonly` is decided here, when the row is opened, and travels with the page shown.
  const open = ({ id }: ListRow) => show({ page: 'suite', id, readonly: !canEdit });
  const remove = async (row: ListRow) => {
    const { id = '' } = row;
    const deletion = { ...SUITES, id, isShowMessage: true };
    const isDone = await askToDelete([{ name: nameOf(row) }], trStr('确定删除吗？', 'Delete it?'), () =>
      dispatch({ type: 'financialReportInstanceSuite/deleteInstance', ...deletion }),
    );
    // The list is asked again only after a deletion that was carried out, not after a cancelled
    // one.
    if (isDone) await list.current?.onQuery({ pageFlag: true });
  };

  /** The released reports that are selected, side by side; nothing when they can't be. */
  const merged = async (wrongKinds: string): Promise<Suite | undefined> => {
    // The cards of a phone get their boxes when they are needed.
    if (!selected.length && isPhone) list.current?.changeSelectingMode(true);
    // `releasedOf` has told the user the reason already when it gives nothing, so no second
    // message follows. On a phone with nothing selected, the boxes appear together with its hint
    // to select.
    const suites = await releasedOf(selected);
    if (!suites) return undefined;
    // Sheets are put side by side, so the reports must agree in them before `merge` is called. The
    // message comes from the caller, as it names what the user was about to do.
    if (isSamePanes(suites)) return merge(suites);
    message.error(wrongKinds);
    return undefined;
  };
  const analyse = async () => {
    const suite = await merged(trStr('请选择相同类型财报进行分析!', 'Please select reports of one kind!'));
    if (suite) show({ page: 'merged', merged: suite });
  };
  // Takes the writer as a parameter, so workbook and CSV differ only in that last step. Unlike
  // `analyse`, it leaves out the analysis sheets, in a copy of the merged suite.
  const exported = async (write: (suite: Suite, name: string) => unknown) => {
    const suite = await merged(`${trStr('请选择相同类型财报进行导出', 'Please select reports of one kind')}!`);
    if (!suite) return;
    const panes = suite.content.panes?.filter((pane) => !isAnalysis(pane));
    await write({ ...suite, content: { ...suite.content, panes } }, trStr('财务报表', 'Financial reports'));
  };
  const exportWorkbook = () =>
    exported(({ content: { panes = [], formData } }, name) => exportSuite({ panes, unit: formData.unit }, name));

  // Buttons that don't apply are false in this array and are filtered out at its end.
  const buttons = [
    <BusyButton key="analyse" onClick={analyse}>
      {trStr('多期分析', 'Compare periods')}
    </BusyButton>,
    <BusyButton key="export" onClick={exportWorkbook}>
      {trStr('导出', 'Export')}
    </BusyButton>,
    hasCsv && (
      <BusyButton key="csv" onClick={() => exported(({ content }, name) => exportCsv(content.panes ?? [], name))}>
        {trStr('导出CSV', 'Export CSV')}
      </BusyButton>
    ),
    canEdit && (
      <BusyButton
        key="import"
        onClick={async () => (await importSuite(custId)) && list.current?.onQuery({ pageFlag: true })}
      >
        {trStr('导入', 'Import')}
      </BusyButton>
    ),
    canEdit && (
      <BusyButton
        key="new"
        type="primary"
        icon={<PlusOutlined />}
        onClick={() => beginReport((templateId) => show({ page: 'suite', templateId }))}
      >
        {trStr('新增', 'Add')}
      </BusyButton>
    ),
  ].filter(Boolean);

  const columns: ListColumn[] = [
    versionColumn(),
    {
      key: OPERATION,
      title: trStr('操作', 'Actions'),
      width: 78,
      // Viewing needs a button only where nothing else opens the row: editors have the link on the
      // name, phones the tap on the card. A "NEW" report was never released, so it has no versions
      // to show but can be deleted; with any other status it is the other way round.
      render: (_, row) => (
        <>
          {!canEdit && !isPhone && <ActionButton.View onClick={() => open(row)} />}
          {row.status !== 'NEW' && (
            <ActionButton.Version onClick={() => show({ page: 'versions', id: row.id ?? '' })} />
          )}
          {canEdit && row.status === 'NEW' && <ActionButton.Delete onClick={() => remove(row)} />}
        </>
      ),
    },
  ];
  const rows = (
    <QueryList
      ref={list}
      code="FinancialReportInstanceSuite"
      queryCode="financialReportInstanceSuiteList"
      serviceName="customer"
      isQueryListPopup={isInside}
      searchFactors={whereForm({ custId })}
      sortFactors={NEWEST_FIRST}
      noAddButton
      noRemoveButton
      hideOperationColumn
      onSelectChange={select}
      onClickTableItem={isPhone ? open : undefined}
      afterQuery={(found) => {
        // Decided anew by each query from the rows it found: one report of this kind is enough to
        // offer the CSV export, whatever is selected.
        setHasCsv(found.some(({ content }) => content?.formData.displayName === NON_HOSPITAL));
        return undefined;
      }}
      wrapButtons={(own) => [...own, ...buttons]}
      wrapColumns={(own) =>
        own.map((column) => (column.key === 'displayName' ? { ...column, render: (_, row) => nameOf(row) } : column))
      }
      link={canEdit ? { column: 'displayName', opens: open } : undefined}
      appendColumns={columns}
    />
  );
  return isInside ? <Section>{rows}</Section> : rows;
}

function Opened({ shown, custId, onBack }: { shown: Shown; custId: string; onBack: () => void }): ReactNode {
  // A new report carries no `readonly`, so its editor opens for input. `custId` follows the spread
  // and always comes from the list.
  if (shown.page === 'suite') return <CustomerSuite {...shown} custId={custId} onBack={onBack} />;
  if (shown.page === 'versions') return <SuiteVersions place={CUSTOMER_SUITE} id={shown.id} onBack={onBack} />;
  return <MergedSuite merged={shown.merged} onBack={onBack} />;
}

/**
 * Sorts by year alone; the order of reports within one year isn't settled here.
 */
const NEWEST_FIRST: SortFactor[] = [{ field: ['content.formData.reportIssueYear'], direction: 'descend' }];

/** What was released of the selected reports, ready to be compared; nothing, once the user was told why. */
async function releasedOf(rows: readonly ListRow[]): Promise<Suite[] | undefined> {
  // The cheap refusals come first, so nothing is fetched for a selection that can't be compared.
  if (!rows.length) {
    message.info(trStr('请选择要进行分析的财报！', 'Please select the reports first!'));
    return undefined;
  }
  // Only "NEW" is refused. A report with status "MODIFIED" passes, and its last released version
  // is compared, not the changes made since.
  if (rows.some(({ status }) => status === 'NEW')) {
    message.error(trStr('请勿选择未发布过的数据！！！', 'Please select released reports only!'));
    return undefined;
  }
  // The rows serve only for their ids; the contents are fetched in their released state, together
  // with all released templates that `prepared` needs.
  const [suites, templates] = await Promise.all([
    Promise.all(rows.map(({ id = '' }) => strict.getReleasedDocumentById<Suite>({ ...SUITES, id }))),
    strict.getReleasedDocuments<Suite>({ ...TEMPLATE_SUITES, condition: {} }),
  ]);
  // A report whose release isn't found comes back as null and is left out, so fewer may be
  // compared than were selected.
  return prepared(
    suites.filter((suite) => suite !== null),
    templates,
  );
}

/** Lets the user choose what a new report begins with. */
async function beginReport(begin: (templateId: string) => void): Promise<void> {
  // Fetched before the dialog opens, so the choices are complete when it appears; if this fails,
  // no dialog is shown.
  const templates = await strict.getReleasedDocuments<Suite>({ ...TEMPLATE_SUITES, condition: {} });
  // The value is the `uniqueId`, not the `id`, because `CustomerSuite` looks the template up by
  // it.
  const options = templates.map(({ uniqueId, content }) => ({
    value: uniqueId,
    label: englishIfKnown(content.formData.name ?? ''),
  }));
  openRecord<{ Template: string }>({
    title: trStr('新增财报', 'New report'),
    size: 'small',
    saveText: trStr('确定', 'OK'),
    fields: (
      <Field
        size="full"
        name="Template"
        label={trStr('财报模板', 'Template')}
        rules={[{ required: true, message: trStr('请选择财报模板', 'Please choose a template') }]}
      >
        <Select options={options} />
      </Field>
    ),
    // Nothing is stored at this point: `begin` only switches to the editor, and the report comes
    // into being when it is saved or released there.
    save: async ({ Template }) => begin(Template),
    onSaved: () => undefined,
  });
}
