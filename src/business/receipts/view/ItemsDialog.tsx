/*
 * Lists amounts paid in two directions: what one receipt pays, and which receipts have paid one
 * amount due. Both dialogs look their rows up and draw them with the same table, which shows
 * receipt numbers only in the second. The first one can also give up the claims that aren't
 * verified yet, and its promise tells the caller whether that happened, so that lists can be read
 * again.
 */
import { handleShow } from '@/admin/access/checks';
import { Actions } from '@/components/Actions';
import { Dialog } from '@/components/Dialog';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { type StateKind, StateMark } from '@/components/StateMark';
import { InnerTable } from '@/components/table/InnerTable';
import { openDialog } from '@/core/dialogs';
import { strict } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { say } from '@/lists/guardedActions';
import { FLOW, type Flow } from '../records';
import { flowService, getDisMatch } from '../verificationService';
import { type DetailRow, MODE, VERIFIED } from '../verifying';
import { useTermNames } from './termNames';

/** What a receipt has paid, and what it is claimed for. Answers whether claims were given up. */
export const openItems = (flow: Flow, isReadonly = false): Promise<boolean | undefined> =>
  openDialog<boolean>((close) => <ItemsDialog {...{ flow, isReadonly, close }} />);

/** A receipt may refer to another one, whose items are its own. */
async function itemsFlowOf({ flowid, bankAccTransCode }: Flow): Promise<string> {
  if (!bankAccTransCode) return flowid;
  // The other receipt is found by its transaction code, and just the first match counts. If there
  // is none, the receipt's own id is used, so the dialog still has something to look up.
  const [found] = await strict.getDocumentsBySqlCodeAndNotPage<Pick<Flow, 'flowid'>>({
    serviceName: 'contract',
    collectionName: FLOW.collectionName,
    configCode: 'transflowQueryByTransCode',
    bodyObject: { kvMap: { '$$:transCode': bankAccTransCode } },
  });
  return found?.flowid ?? flowid;
}

/**
 * Keyed by detailVerificationStatus, where 1 is VERIFIED. A row with another status, or none, is
 * drawn as waiting.
 */
const STATES: Readonly<Record<string, StateKind>> = { 1: 'good', 0: 'waiting' };

interface Props {
  flow: Flow;
  isReadonly: boolean;
  close: (isChanged: boolean) => void;
}

function ItemsDialog({ flow, isReadonly, close }: Props) {
  const items = useLookUp(flow.flowid, async () => {
    return flowService.terms(await itemsFlowOf(flow), { type: MODE.all, isWhole: true });
  });
  // Whatever isn't marked as verified counts as open, a row without a status too.
  const isOpen = (row: DetailRow) => row.detailVerificationStatus !== VERIFIED;
  // Gives up the open claims in one go and leaves verified rows out of the request. With nothing
  // open, it says so and the dialog stays.
  const relieve = async () => {
    const unconfirmed = items.value?.filter(isOpen) ?? [];
    if (!unconfirmed.length) {
      return say(['没有本次核销明细，不解除匹配', 'Nothing is claimed that could be given up', 'info']);
    }
    const { code, message: said } = await getDisMatch(flow.flowid, unconfirmed);
    // A refusal comes back as an answer with code 400, as a number or as text, and not as a
    // rejected promise. Throwing turns it into a failure, so neither the success message nor
    // close(true) is reached.
    if (Number(code) === 400) throw new Error(said);
    message.success(trStr('解除匹配成功', 'Given up'));
    // The one place that answers true; the other ways of closing answer false.
    close(true);
  };
  // Readers and staff without this right get no footer, and close the dialog by its own cancel.
  const mayRelieve = !isReadonly && handleShow('verification:verifConfirm');
  return (
    <Dialog
      size="full"
      open
      title={`${trStr('核销明细', 'What it pays')} ${flow.transCode}`}
      onCancel={() => close(false)}
      footer={
        mayRelieve && (
          <Actions
            actions={[
              { text: trStr('关闭', 'Close'), onClick: () => close(false) },
              { text: trStr('解除匹配', 'Give up the claims'), onClick: relieve },
            ]}
          />
        )
      }
    >
      {items.value ? <Items rows={items.value} /> : <Unanswered {...items} />}
    </Dialog>
  );
}

/** What has paid an amount due. */
export const openItemsOn = (debtId: string): Promise<void> =>
  openDialog<void>((close) => <PaidDialog debtId={debtId} close={() => close()} />);

function PaidDialog({ debtId, close }: { debtId: string; close: () => void }) {
  const items = useLookUp(debtId, () => flowService.itemsOn(debtId));
  return (
    <Dialog size="full" open title={trStr('查看核销明细', 'What has paid it')} onCancel={close} footer={null}>
      {items.value ? <Items rows={items.value} hasReceipts /> : <Unanswered {...items} />}
    </Dialog>
  );
}

/**
 * Shared by both dialogs. A single receipt's dialog has its number in the title already, so
 * hasReceipts adds that column only where rows of several receipts meet.
 */
function Items({ rows, hasReceipts }: { rows: DetailRow[]; hasReceipts?: boolean }) {
  const whatOf = useTermNames();
  return (
    <InnerTable<DetailRow>
      rowKey="itemId"
      dataSource={rows}
      scroll={{ x: 'max-content' }}
      columns={[
        ...(hasReceipts ? [{ title: trStr('流水号', 'Receipt no.'), dataIndex: 'transCode' }] : []),
        { title: trStr('款项', 'For'), key: 'what', render: (_, row) => whatOf(row) },
        {
          title: trStr('金额', 'Amount'),
          dataIndex: 'thisCollectAmount',
          align: 'right',
          render: (amount: number) => formatAmount(amount),
        },
        {
          title: trStr('状态', 'State'),
          dataIndex: 'detailVerificationStatus',
          render: (status: string) => (
            <StateMark kind={STATES[status] ?? 'waiting'}>
              {status === VERIFIED ? trStr('已核销', 'Verified') : trStr('待核销', 'To be verified')}
            </StateMark>
          ),
        },
        { title: trStr('客户名称', 'Customer'), dataIndex: 'custName' },
        { title: trStr('合同编号', 'Contract no.'), dataIndex: 'contractCode' },
        { title: trStr('交易日期', 'Received'), dataIndex: 'tradeDate' },
        { title: trStr('核销日期', 'Entered'), dataIndex: 'verificationDate' },
      ]}
    />
  );
}
