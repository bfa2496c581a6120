/** What can be looked up about a limit: who shares it and how much is used, how it was before, and its files. */
import type { Action } from '@/components/Actions';
import { Dialog } from '@/components/Dialog';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { onDemand } from '@/components/onDemand';
import { InnerTable } from '@/components/table/InnerTable';
import { openDialog } from '@/core/dialogs';
import { strict } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { AttachmentList } from '@/files/attachments/AttachmentList';
import { LIMIT, type Limit, type LimitDocument } from '../records';

/**
 * Imported dynamically, so the chart's code isn't loaded together with this module.
 */
const UsageRingChart = onDemand(() => import('@/components/charts/UsageRingChart'), 'UsageRingChart');

type Draw = (limit: LimitDocument) => React.ReactNode;

/** Leases have their amounts in these fields, too; those of factoring alone would be 0 for them. */
function Shared({ content: { formData } }: LimitDocument) {
  // The defaults let a limit without these fields show an empty ring and the note that nobody
  // shares it.
  const { usedAmount = 0, availableAmount = 0, shareCustomers = [] } = formData;
  return (
    <>
      {shareCustomers.length ? (
        <InnerTable
          rowKey={({ custId, custName }) => custId ?? custName ?? ''}
          dataSource={shareCustomers}
          columns={[
            {
              key: 'custName',
              title: trStr('客户名称', 'Customer'),
              render: (_, row) => englishNameIn(row, 'custName') ?? row.custName,
            },
          ]}
        />
      ) : (
        <Nothing isInside>{trStr('该额度没有共用客户', 'Nobody shares this limit')}</Nothing>
      )}
      <div style={{ padding: '16px 0' }}>
        <UsageRingChart A={usedAmount} B={availableAmount} />
      </div>
    </>
  );
}

/**
 * Looks the versions up by the limit's id when it is drawn, and shows one row per version.
 */
function History({ id }: LimitDocument) {
  // Turns round the order in which the service answers.
  const { value, ...lookUp } = useLookUp(id, async () => (await strict.versions({ ...LIMIT, id })).reverse());
  // No value means that the answer is still awaited or has failed, and the rest of the look-up
  // tells Unanswered which. An empty list is a value, so it goes on to the table.
  if (!value) return <Unanswered {...lookUp} rows={3} />;
  // Builds a column from one field name, so that its key and its cells can't drift apart.
  const amount = (field: 'totalLimitAmount' | 'usedAmount' | 'availableAmount', title: string) => ({
    key: field,
    title,
    align: 'right' as const,
    // The amount comes from that version's own form, not from the limit that was opened.
    render: (_: unknown, one: { content: { formData: Limit } }) => formatAmount(one.content.formData[field]),
  });
  return (
    <InnerTable
      rowKey={({ commitId, version }) => commitId ?? String(version)}
      dataSource={value}
      scroll={{ x: 'max-content' }}
      columns={[
        { key: 'version', title: trStr('版本', 'Version'), render: (_, one) => `V${one.version ?? 1}` },
        { key: 'on', title: trStr('日期', 'Date'), render: (_, one) => one.alteredTime?.slice(0, 10) },
        amount('totalLimitAmount', trStr('额度总额', 'Total')),
        amount('usedAmount', trStr('已用额度', 'Used')),
        amount('availableAmount', trStr('可用额度', 'Available')),
      ]}
    />
  );
}

/**
 * Files are found by application, so limits of the same application show the same list.
 */
const Files = ({ content: { formData } }: LimitDocument) => (
  <AttachmentList condition={{ applyId: formData.applyId }} isReadonly />
);

/**
 * The order here is the order of the actions. The limit is spread because the components take its
 * fields as their props.
 */
const DIALOGS: readonly (readonly [chinese: string, english: string, size: 'form' | 'full', draw: Draw])[] = [
  ['共用客户', 'Shared with', 'form', (limit) => <Shared {...limit} />],
  ['额度历史', 'History', 'form', (limit) => <History {...limit} />],
  ['报告与文件', 'Reports and files', 'full', (limit) => <Files {...limit} />],
];

/**
 * The actions keep the limit they were made with; a later change to it shows when they are built
 * again.
 */
export const lookUpsOf = (limit: LimitDocument): Action[] =>
  DIALOGS.map(([chinese, english, size, draw]) => ({
    text: trStr(chinese, english),
    // Drawing waits for the click, so History asks the server for nothing until its dialog is
    // opened. The dialog's promise is dropped on purpose, as no result is expected.
    onClick: () => {
      void openDialog((close) => (
        <Dialog size={size} open title={trStr(chinese, english)} footer={null} onCancel={() => close()}>
          {draw(limit)}
        </Dialog>
      ));
    },
  }));
