/*
 * Lists receipts that wait for a claim or for verification. The `receipts` answer is reshaped
 * before the panel draws it, and one function gives the state both as a column and as the panel's
 * `state`. A click opens the management page and hands it the number of that receipt.
 */
import { StateMark } from '@/components/StateMark';
import { formatAmount } from '@/core/money';
import { navigate } from '@/core/routing/navigation';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { type Few, homeAnswer, RowsPanel } from '@/home/panels';
import { FLOW_STATE, type Flow } from '../records';

const PAGE = '/receiptAndPaymentManage/verificationManage';

/**
 * Two marks cover all cases: a claimed receipt waits for verification, and any other state is
 * drawn as not claimed.
 */
const stateOf = ({ verificationStatus }: Flow) =>
  verificationStatus === FLOW_STATE.claimed ? (
    <StateMark kind="waiting">{trStr('待核销', 'To verify')}</StateMark>
  ) : (
    <StateMark kind="running">{trStr('待认领', 'Not claimed')}</StateMark>
  );

/** Money that came in and isn't in the books yet. */
export default function ReceiptsToVerify() {
  return (
    <RowsPanel
      title={['待核销流水', 'Receipts to verify']}
      more={PAGE}
      nothing={['所有流水均已核销', 'All receipts are verified']}
      ask={async () => {
        const { rows, total } = await homeAnswer<Few<Flow>>('receipts');
        // Each row is copied with its `flowid` as `id` too, while the total passes as it came.
        return { rows: rows.map((flow) => ({ ...flow, id: flow.flowid })), total };
      }}
      columns={[
        {
          title: ['付款户名', 'Payer'],
          // A receipt without a payer's name still gets something to be known by, its number.
          draw: (flow) => englishNameIn(flow, 'custAccountName') || flow.custAccountName || flow.transCode,
        },
        { title: ['流水号', 'Receipt no.'], width: 160, draw: ({ transCode }) => transCode },
        { title: ['交易日期', 'Received on'], width: 136, draw: ({ transDate }) => transDate },
        {
          title: ['未核销金额', 'Still to verify'],
          width: 136,
          isNumber: true,
          draw: ({ unVerifiedAmount }) => formatAmount(unVerifiedAmount),
        },
        { title: ['状态', 'State'], width: 136, draw: stateOf },
      ]}
      line={[1, 3]}
      state={stateOf}
      open={({ transCode }) => navigate(PAGE, undefined, { transCode })}
    />
  );
}
