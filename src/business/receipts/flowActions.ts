/** What is done with many receipts at once. */
import { monthStart } from '@/admin/access/gates';
import { withWaiting } from '@/components/waiting';
import { businessDate } from '@/core/clock';
import { dayOf } from '@/core/dateUtil';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { ownWords, trStr } from '@/core/utilsI18n';
import type { QueryListHandle } from '@/lists/contract';
import { type GuardedAction, guarded, runGuarded, say, type Words } from '@/lists/guardedActions';
import './models/verification';
import { carryOut } from '@/forms/carryOut';
import { returnDeposits } from './depositReturns';
import { FLOW_STATE, type Flow } from './records';
import { bankUnConfirm, getBatchRelieve, getMutilSuerMatch, removeFlow } from './verificationService';

const none: Words = ['请先勾选核销流水', 'Please tick the receipts first'];

/**
 * Makes a test for one state, to be used as the condition of a refusal.
 */
const is = (state: string) => (flow: Flow) => flow.verificationStatus === state;

/** Only what is claimed can be verified, or given up. */
const refusesUnclaimed = (chinese: string, english: string): GuardedAction<Flow>['refuses'] => [
  [
    is(FLOW_STATE.verified),
    [
      `选中的流水号为：【{transCode}】的流水状态已核销，不能批量${chinese}!`,
      `Receipt {transCode} is verified already: it can’t be ${english}!`,
    ],
  ],
  [
    is(FLOW_STATE.unclaimed),
    [
      `选中的流水号为：【{transCode}】的流水状态为待认款，不能批量${chinese}!`,
      `Receipt {transCode} is not claimed yet: it can’t be ${english}!`,
    ],
  ],
];

/**
 * A receipt can go only while it is unclaimed and neither a verified nor an unclaimed amount is
 * noted on it. The amounts are tested for being truthy, so 0 and a missing amount let it through.
 */
export const removeFlows = guarded<Flow>({
  none,
  refuses: [
    [
      (flow) => !is(FLOW_STATE.unclaimed)(flow),
      [
        '选中的流水号为：【{transCode}】的流水状态不为待认款，不能批量删除!',
        'Receipt {transCode} has been claimed: it can’t be deleted!',
      ],
    ],
    [
      ({ verifiedAmount }) => verifiedAmount,
      [
        '选中的流水号为：【{transCode}】的流水已核销过，不能批量删除!',
        'Receipt {transCode} has paid something: it can’t be deleted!',
      ],
    ],
    [
      ({ unclaimedAmount }) => unclaimedAmount,
      [
        '选中的流水号为：【{transCode}】的流水已做未认款结转，不能批量删除!',
        'Receipt {transCode} is in the books as unclaimed money: it can’t be deleted!',
      ],
    ],
  ],
  asks: ['确定要删除吗?', 'Confirm clearance'],
  // The receipts go one after another. A rejection ends the loop, and those before it are deleted
  // already.
  async call(flows) {
    for (const { flowid } of flows) await removeFlow(flowid);
  },
  done: ['删除成功', 'Deleted'],
});

/**
 * Shares its refusals with `verifyFlows`; just the verb in the texts differs.
 */
export const relieveFlows = guarded<Flow>({
  none,
  refuses: refusesUnclaimed('解除', 'given up'),
  asks: ['是否确定批量解除?', 'Confirm relieve'],
  call: getBatchRelieve,
  done: ['批量解除匹配成功', 'The claims are given up'],
});

/** The day on which the amounts are entered in the books is asked for; the dialog stays until the server has agreed. */
export const verifyFlows = guarded<Flow>({
  none,
  refuses: refusesUnclaimed('核销', 'verified'),
  asks: ['是否确定批量核销?', 'Confirm clearance'],
  async call(flows) {
    // The dialog starts with the business date, and the day that comes back from it is sent with
    // all the receipts in one request.
    const isVerified = await carryOut(
      {
        code: 'batchVerification',
        service: 'rent',
        title: ['批量核销确认', 'Verify the receipts'],
        values: { entryDate: businessDate() },
      },
      async ({ entryDate }) => {
        const { code, message: said } = await getMutilSuerMatch(String(entryDate), flows);
        // Code 400 comes as a normal answer, so it is thrown to count as a failure of the dialog's
        // action. Other codes count as agreement.
        if (Number(code) === 400) throw new Error(ownWords(said));
      },
    );
    // This has to come after the verification, since `returnableOn` looks for loans that are
    // settled by then. Deposits that fail are only warned of in there and don't change the result.
    if (isVerified) await returnDeposits(flows);
    // Handed on so that a dialog left without verifying isn't taken for success.
    return isVerified;
  },
  done: ['批量核销确认成功', 'The receipts are verified'],
});

/** Enters what nobody has claimed in the books, at the beginning of a month. */
export const carryUnclaimed = (list: QueryListHandle): Promise<boolean> =>
  runGuarded(
    {
      none,
      // Answers with the words of a refusal, or with undefined when the action may go on.
      async gate() {
        const { days, isOver } = await monthStart('recoilManagementDate');
        // Has to come before the test of `isOver`: without a usable number of days the text below
        // would have nothing to name.
        if (Number.isNaN(days)) {
          return ['请先维护参数“recoilManagementDate”', 'Please set the parameter "recoilManagementDate" first'];
        }
        // With 5 days and the time over, the refusal speaks of the first 5 working days of a
        // month.
        if (!isOver) return undefined;
        return [
          `月初前${days}个工作日才能进行未认款结转操作!`,
          `This is done on the first ${days} working days of a month!`,
        ];
      },
      call: bankUnConfirm,
      done: ['未认款结转完成！', 'The unclaimed receipts are entered!'],
    },
    // It is about all that are unclaimed.
    [{}],
    list,
  );

/** Rows of the workbook by field. The first one is sent as it is: the server reads its day. */
export async function importFlows(list: QueryListHandle, rows: readonly FormValues[]): Promise<void> {
  // An empty workbook ends here without a request or a message.
  if (!rows.length) return;
  // The first row is left out of this check as it is left out of the conversion below. One missing
  // day in a later row stops the whole import before anything is sent.
  const missing = rows.find((row, at) => at > 0 && !row.transDate);
  if (missing) {
    const code = missing.transCode ?? '';
    message.error(
      trStr(
        `流水号【${code}】交易日期列中值不能为空，请检查后再导入！`,
        `Receipt ${code} has no day: please check it and import again!`,
      ),
    );
    return;
  }
  // Index 0 is falsy, so the first row passes unchanged. The later ones are copied with their day
  // converted by `dayOf`, and the caller's rows stay as they were.
  const transArray = rows.map((row, at) => (at ? { ...row, transDate: dayOf(row.transDate) } : row));
  const { code, message: said } = await withWaiting(
    ['网银流水导入中，请稍后。。。', 'The receipts are being imported, please wait…'],
    () => dispatch({ type: 'verification/importTransFlow', payload: { transArray } }),
  );
  // The codes part here: 400 shows the reason and leaves the list alone, 500 warns but still reads
  // the list again, and any other code is told as imported.
  if (Number(code) === 400) return void message.error(ownWords(said));
  if (Number(code) === 500) message.warning(ownWords(said));
  else say(['导入完成', 'Imported', 'success']);
  await list.onQuery();
}
