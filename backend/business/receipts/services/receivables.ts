/** Single amounts due, from the side of their verification. The client shows a plain text as it is. */
import { bodyOf, unprocessable } from '@backend/server/calls';
import type { Call, Routes, Store } from '@backend/server/contract';
import { need, save } from '@backend/store/versions';
import { runningRecords } from '@backend/workflow/records';
import { pick, uniq } from 'lodash-es';
import { AMOUNT_TYPE, type Debt, openOf, type Receivable } from '@/business/receipts/receivables';
import type { VerificationItem } from '@/business/receipts/records';
import { formatAmount, sumOf } from '@/core/money';
import { at } from '../answers';
import { rowsOnDebt } from '../detailRows';
import { verify } from '../flows';
import { isClaim, itemsOn } from '../items';

const CONFIRMS = ['verification:verifConfirm'];
const BASE = '/api/rent/verificationManage';

/**
 * The keys must equal those in routes letter for letter. A route whose path is changed in only one
 * of the two places falls under others, and is then open to staff without the right to confirm.
 */
export const callers = {
  [`POST ${BASE}/verificationById/:debtId`]: CONFIRMS,
  [`POST ${BASE}/verificationByIdBreak/:debtId`]: CONFIRMS,
  [`POST ${BASE}/updateAccountReceivableIfService/:debtId`]: CONFIRMS,
  others: 'staff',
} as const;

/**
 * Walks through the documents until one holds a debt with this id. The loan is noted on the
 * document and not on the debt, so both are returned together.
 */
function find(store: Pick<Store, 'all'>, debtId = ''): { loanId: string; debt: Debt } | undefined {
  for (const { content } of store.all('account_receivable') as readonly unknown[] as readonly Receivable[]) {
    const debt = content.debt.find(({ id }) => id === debtId);
    if (debt) return { loanId: content.loanId, debt };
  }
  return undefined;
}

/** Books what receipts are claimed for, and nothing else: an amount due isn't paid by saying so. */
const settle =
  (isMeant: (item: VerificationItem) => boolean) =>
  (call: Call): string => {
    const { store } = call.internals;
    // The filter runs before the check for emptiness. An amount with nothing but late charges
    // claimed is refused by verificationById, but settled by verificationByIdBreak.
    const claims = itemsOn(store, call.params.debtId ?? '').filter((item) => isClaim(item) && isMeant(item));
    if (!claims.length) {
      throw unprocessable(
        '该应收款没有已认款、待核销的流水 / No receipt is claimed for this amount that waits to be verified',
      );
    }
    // One amount may be claimed from several receipts. If verify throws for the second, what it
    // wrote for the first is undone too.
    store.together(() => {
      // verify takes one receipt at a time, so the claims are grouped: two from receipt A and one
      // from B make two calls, with two items and one.
      for (const flowid of uniq(claims.flatMap((item) => item.flowid ?? []))) {
        verify(
          store,
          flowid,
          claims.filter((item) => item.flowid === flowid).map(({ itemId }) => ({ itemId })),
          at(call),
        );
      }
    });
    const amount = formatAmount(sumOf(claims, 'thisCollectAmount'));
    return `已核销${amount} / ${amount} was verified`;
  };

export const routes: Routes = {
  [`GET ${BASE}/items/:debtId`]: ({ store, params }: Call) => rowsOnDebt(store, params.debtId ?? ''),
  [`POST ${BASE}/verificationById/:debtId`]: settle(({ amountType }) => amountType !== AMOUNT_TYPE.lateCharge),
  /** Late charges included. */
  [`POST ${BASE}/verificationByIdBreak/:debtId`]: settle(() => true),
  [`POST ${BASE}/checkRentPayStatusById/:debtId`]: ({ store, params }: Call) => {
    const found = find(store, params.debtId);
    // An overpaid amount counts as paid too. An unknown id gives null, the same as an amount that
    // is still open.
    return found && openOf(found.debt) <= 0 ? '该应收款已收清 / This amount is paid' : null;
  },
  /** A sentence while a process of that kind is about the loan. */
  [`POST ${BASE}/checkProcessStatusById/:debtId/:type`]: ({ store, params }: Call) => {
    const found = find(store, params.debtId);
    const isSame = runningRecords(store).some(({ content }) => {
      // The colon belongs to the comparison: without it, a type "ab" would also match a definition
      // "abc:1".
      return content.formData.loanId === found?.loanId && String(content.flowDefId).startsWith(`${params.type}:`);
    });
    return isSame ? '该借据正在流程中 / A process is about this loan' : null;
  },
  [`POST ${BASE}/updateAccountReceivableIfService/:debtId`]: (call: Call) => {
    const { store } = call.internals;
    const { debtId = '' } = call.params;
    if (!find(store, debtId)) need(undefined);
    // Of the body only these four fields are kept. The debtId is added from the path after them,
    // so the body can't name another debt.
    const formData = pick(bodyOf(call), ['ifService', 'ifServiceTime', 'ifServiceType', 'note']);
    // The debt's id is also the document's id, so a later save for the same debt goes to the same
    // document and doesn't start a second one.
    save(
      store,
      'receivable_service_info',
      { id: debtId, content: { formData: { ...formData, debtId } } },
      call.user.id,
    );
    return '保存成功 / Saved';
  },
};
