/** Once nothing is owed on a loan any more, its deposits go back. */
import { strict } from '@/core/documents';
import { roundTo } from '@/core/money';
import { message } from '@/core/notices';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { taskGuide } from '@/workflow/guide';
import { tellReason } from '@/workflow/service';
import type { Flow } from './records';

/**
 * Passed as `procDefId` to start a return and as `flowDefId` to find the running ones. Both must
 * stay the same value, or the test for running returns in `begin` finds nothing.
 */
const RETURN = 'marginReturn:marginReturn';
const SETTLED = '2';

type Row = Record<string, unknown>;

/**
 * Runs one of the named queries of the contract service. Every key of `values` gets the prefix
 * `$$:` on its way, so `{ flowid: 'F1' }` is sent as `{ '$$:flowid': 'F1' }`. `strict` is awaited
 * inside the callers' try, so a rejection ends up in their list of failures.
 */
const ask = (collectionName: string, configCode: string, values: Row): Promise<Row[]> =>
  strict.getDocumentsBySqlCodeAndNotPage<Row>({
    serviceName: 'contract',
    collectionName,
    configCode,
    bodyObject: { kvMap: Object.fromEntries(Object.entries(values).map(([name, value]) => [`$$:${name}`, value])) },
  });

/** Begins to return the deposits of all loans that these receipts have settled. Those that don't begin are named. */
export async function returnDeposits(flows: readonly Flow[]): Promise<void> {
  const failed: string[] = [];
  for (const { flowid, transCode } of flows) {
    try {
      for (const { loanId } of await ask('account_receivable', 'VerificationQuery-loanInfo', { flowid })) {
        for (const deposit of await returnableOn(loanId)) {
          // Each start is awaited and caught by itself, so one refusal costs one deposit only and
          // the loop goes on to the next.
          await begin(deposit).catch((failure) => {
            console.error(failure);
            failed.push(`${deposit.custName} ${deposit.contractCode ?? ''}`);
          });
        }
      }
    } catch (failure) {
      console.error(failure);
      // When a query fails there is no deposit to name, so the receipt's number stands in the
      // message. Returns that were begun for it before stay begun.
      failed.push(transCode);
    }
  }
  if (!failed.length) return;
  const names = failed.join(nameSeparator());
  message.warning(
    trStr(
      `以下保证金的退还流程未能发起，请稍后在“保证金退还”中发起：${names}`,
      `The refunds of these deposits did not begin; please start them under "Deposit refund" later: ${names}`,
    ),
    10,
  );
}

async function returnableOn(activationId: unknown): Promise<Row[]> {
  const information = await ask('account_receivable', 'marginManagement-Information', { activationId });
  const deposits = await ask('account_receivable', 'marginManagement-DataInfo', { activationId });
  const [bookkeeping] = await ask('contract_bookkeeping', 'VerificationQuery-Info', { loanId: activationId });
  // Both must hold: the first query has a row, and the first bookkeeping row has state '2'. A loan
  // without bookkeeping gives no deposits, just like one that isn't settled.
  return information.length && bookkeeping?.state === SETTLED ? deposits : [];
}

async function begin({ activationId, payer, ...deposit }: Row): Promise<void> {
  const running = await strict.getDocuments({
    collectionName: 'flow_business_record',
    condition: { loanId: activationId },
    contentCondition: { flowDefId: RETURN, flowState: 'R' },
  });
  // A return that runs for the same loan and payer ends this one quietly, so it isn't named as
  // failed. A missing payer counts as equal to an empty one.
  if (running.some(({ content }) => (content.formData.payer ?? '') === (payer ?? ''))) return;
  // These four are taken out because they travel in another form: the amounts as text with two
  // decimals, the other two under other keys.
  const { contractCode, primaryMG, marginCollectAmount, marginRemain, ...context } = deposit;
  const { response } = await taskGuide.create(undefined, {
    procDefId: RETURN,
    noRoutePush: true,
    context: {
      ...context,
      activationId,
      payer,
      marginCollectAmount: roundTo(marginCollectAmount).toFixed(2),
      marginRemain: roundTo(marginRemain).toFixed(2),
      singleFactorProtocolCode: contractCode,
      'creator.id': primaryMG,
    },
  });
  // A refusal comes as an answer and not as a rejection. Throwing it lets the catch in
  // `returnDeposits` name the deposit.
  if (response.code !== 'success') throw new Error(tellReason(response));
}
