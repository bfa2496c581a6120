/** The terms that a receipt may pay, as the people see them who say what it is for, and those who book it. */
import type { Store } from '@backend/server/contract';
import { numberOfCustomer } from '@backend/server/customers';
import { orderBy } from 'lodash-es';
import { AMOUNT_TYPE, type Debt, type Receivable } from '@/business/receipts/receivables';
import type { Flow, VerificationItem } from '@/business/receipts/records';
import { type DetailRow, MODE } from '@/business/receipts/verifying';
import { ROW, withCompensation } from '@/business/schedules/records';
import { addAmounts, compareAmounts, subtractAmounts } from '@/core/money';
import { loanOf } from './dues';
import { FLOWS, flowOf, isClaim, itemsOf, itemsOn } from './items';
import { amountsOn } from './openAmounts';

/** What terms are searched by. */
export interface Search {
  type?: unknown;
  /** Also what went to later terms, or back to the customer. */
  isWhole?: boolean;
  custName?: string;
  custCode?: string;
  projectName?: string;
  contractCode?: string;
  planStartPayDate?: string;
  planEndPayDate?: string;
}

/** Finance sees what a receipt was claimed for; others all that is open, with what this receipt is claimed for first. */
export function detailRows(store: Store, flowid: string, search: Search): DetailRow[] {
  const flow = flowOf(store, flowid);
  // Without isWhole, what was carried to later terms or went elsewhere is dropped here, before
  // either branch sees it.
  const items = itemsOf(store, flowid).filter(({ kind }) => search.isWhole || kind === 'due' || kind === 'other');
  if (search.type === MODE.all) {
    return items.map((item) => rowOfItem(store, flow.transDate, item)).filter((row) => matches(row, search));
  }
  // Claims aren't checked against the search: they stay at the top whatever is searched for, so
  // that nobody loses sight of what the receipt is already claimed for.
  const claims = items.filter(isClaim).map((item) => rowOfItem(store, flow.transDate, item));
  // Both the debt and the amount type must agree. A claim on the rent of a term hides just that
  // row; another amount of the same term is still offered.
  const isClaimed = (row: DetailRow) =>
    claims.some(({ debtId, amountType }) => debtId === row.debtId && amountType === row.amountType);
  const open = openRows(store, flow, search).filter((row) => !isClaimed(row));
  return [...claims, ...orderBy(open, ['planCollectDate', 'loanNum', 'amountType'])];
}

const receivablesIn = (store: Pick<Store, 'all'>) =>
  store.all('account_receivable') as readonly unknown[] as readonly Receivable[];

/**
 * Keeps a row while something is left after other claims: with 1,000 open and 400 in proCollect it
 * stays, with 1,000 in proCollect it goes. The open amount serves this test alone and is taken off
 * before the rows are returned.
 */
function openRows(store: Store, flow: Flow, search: Search): DetailRow[] {
  return receivablesIn(store)
    .filter((receivable) => isFrom(store, flow, receivable, search))
    .flatMap((receivable) => {
      const about = aboutOf(store, receivable);
      // Day, project and contract are checked before the amounts are worked out, so debts that
      // don't match cost no look at their claims.
      return withCompensation(receivable.content.debt)
        .filter((debt) => matches({ ...about, planCollectDate: debt.planCollectDate }, search))
        .flatMap((debt) => rowsOfDebt(store, receivable, debt, flow.transDate).map((row) => ({ ...about, ...row })));
    })
    .filter((row) => compareAmounts(subtractAmounts(row.open, row.proCollect), 0) > 0)
    .map(({ open: _, ...row }) => row);
}

/** Who pays for others is found by the own name, too, once the receipt was matched to them. */
function isFrom(
  store: Store,
  flow: Flow,
  { content: { formData } }: Receivable,
  { custName, custCode }: Search,
): boolean {
  // A receipt can be matched to several customers, with their ids joined by commas. Whole ids are
  // compared, so cust10 isn't taken for cust1.
  const isMatched = (flow.custId ?? '').split(',').includes(String(formData.custId));
  // The number narrows the search even where the name fits: when both are given, both must hold.
  if (custCode && !numberOfCustomer(store, formData.custId)?.includes(custCode)) return false;
  if (!custName) return true;
  // The debtor's name may be given in part, but the payer's must be exact, and it counts just for
  // customers that the receipt is matched to.
  return (
    String(formData.custName ?? '').includes(custName) ||
    (isMatched && (custName === flow.custAccountName || custName === flow.custName))
  );
}

/**
 * Days are compared as text, which needs year, month and day in that order, and both ends are
 * included. A row without a day counts as '': it fails any start day but passes an end day. The
 * customer's name is checked here for MODE.all alone, as isFrom has done it for open rows.
 */
const matches = (
  { projectName = '', contractCode = '', planCollectDate = '', custName = '' }: Partial<DetailRow>,
  search: Search,
): boolean =>
  (search.type !== MODE.all || custName.includes(search.custName ?? '')) &&
  projectName.includes(search.projectName ?? '') &&
  contractCode.includes(search.contractCode ?? '') &&
  (!search.planStartPayDate || planCollectDate >= search.planStartPayDate) &&
  (!search.planEndPayDate || planCollectDate <= search.planEndPayDate);

/**
 * A project, contract or loan that isn't found leaves its fields undefined, and the row is still
 * shown.
 */
function aboutOf(store: Store, { content: { formData, loanId, projectId } }: Receivable) {
  const project = store.find('project_basic_info_res', String(projectId ?? ''))?.content.formData;
  const contract = store.find('contract_main_info_res', String(formData.contractId ?? ''))?.content.formData;
  return {
    businessType: contract?.businessType,
    loanId,
    loanNum: loanOf(store, loanId)?.content.formData.loanNum as string | undefined,
    custName: formData.custName as string | undefined,
    contractCode: formData.contractCode as string | undefined,
    projectName: project?.projectName as string | undefined,
  };
}

/**
 * Gives a row for each amount that amountsOn finds. The type is part of the itemId because one
 * debt can have several: debt d with type 1 becomes d-1. These ids are made up for the list;
 * rowOfItem puts the stored item's id in their place.
 */
const rowsOfDebt = (store: Store, receivable: Receivable, debt: Debt, date: string) =>
  amountsOn(store, receivable, debt, date).map((amounts) => ({
    ...amounts,
    itemId: `${debt.id}-${amounts.amountType}`,
    seenAmount: 0,
    ...(debt.term > 0 && { term: debt.term, rentType: debt.rentType }),
    ...(debt.term === ROW.charge && { chargeType: debt.chargeType }),
    ...(debt.term === ROW.deposit && { marginType: '1' }),
    planCollectDate: debt.planCollectDate,
    tradeDate: date,
  }));

function rowOfItem(store: Store, date: string, item: VerificationItem): DetailRow {
  const { itemId, kind, debtId, thisCollectAmount, tradeDate, verificationDate, detailVerificationStatus, remark } =
    item;
  const receivable = receivablesIn(store).find(({ content }) => content.loanId === item.loanId);
  const debt = withCompensation(receivable?.content.debt ?? []).find(({ id }) => id === debtId);
  const seen = { thisCollectAmount, seenAmount: thisCollectAmount };
  const own = { itemId, kind, ...seen, tradeDate, verificationDate, detailVerificationStatus };
  // An item that belongs to no known debt has nothing planned to compare with, so its own amount
  // stands as the planned one and the rest is zero.
  if (!receivable || !debt) {
    const none = { actualCollectAmount: 0, reductionAmount: 0, proCollect: 0, onAccountAmount: 0 };
    return { ...none, ...own, remark, custName: item.custName, planCollectAmount: thisCollectAmount };
  }
  // Items that name no amount type count as rent.
  const amountType = item.amountType ?? AMOUNT_TYPE.rent;
  const found = rowsOfDebt(store, receivable, debt, date).find((row) => row.amountType === amountType);
  const { open: _, ...row } = found ?? { open: 0, planCollectAmount: 0, ...NOTHING };
  // A claim is taken out of proCollect, so that the row shows what other claims hold: of 1,000
  // with 300 from this item, 700 remains.
  const proCollect = isClaim(item) ? subtractAmounts(row.proCollect, thisCollectAmount) : row.proCollect;
  // The order of the spreads matters: the item's own id, amounts and trade day must replace those
  // that rowsOfDebt filled in, and the corrected proCollect comes last.
  return { ...aboutOf(store, receivable), ...row, debtId, amountType, ...own, proCollect };
}
const NOTHING = { actualCollectAmount: 0, reductionAmount: 0, proCollect: 0, onAccountAmount: 0 };

/** What has paid an amount due, or is claimed for it. */
export const rowsOnDebt = (store: Store, debtId: string): DetailRow[] =>
  itemsOn(store, debtId).map((item) => ({
    ...rowOfItem(store, item.tradeDate, item),
    transCode: item.flowid && store.find(FLOWS, item.flowid)?.content.formData.transCode,
  })) as DetailRow[];

/** Terms that can take what a receipt leaves over: those that fall due after it came, on the loans that it paid. */
export function laterTerms(store: Store, flowid: string) {
  // What this receipt has already carried on, by debt, so that it can be offered again below.
  const carried = new Map(
    itemsOf(store, flowid)
      .filter(({ kind }) => kind === 'carried')
      .map(({ debtId, thisCollectAmount }) => [debtId, thisCollectAmount]),
  );
  const flow = flowOf(store, flowid);
  // Items without a loan add nothing to the set. If it stays empty, the terms of all customers
  // matched to the receipt are offered instead.
  const loans = new Set(itemsOf(store, flowid).flatMap(({ loanId }) => loanId ?? []));
  const customers = (flow.custId ?? '').split(',');
  return receivablesIn(store)
    .filter(({ content }) =>
      loans.size ? loans.has(content.loanId) : customers.includes(String(content.formData.custId)),
    )
    .flatMap((receivable) =>
      receivable.content.debt
        .filter((debt) => debt.term > 0 && debt.planCollectDate > flow.transDate)
        .flatMap((debt) => {
          const [due] = amountsOn(store, receivable, debt, flow.transDate);
          const onAccountAmount = carried.get(debt.id) ?? 0;
          // Adds back what this receipt carried here. With 1,000 open, all of it in proCollect and
          // carried by this receipt, the result is 1,000 and not 0, so the term stays in the list
          // and the choice can be changed.
          const open = due ? addAmounts(subtractAmounts(due.open, due.proCollect), onAccountAmount) : 0;
          if (open <= 0) return [];
          return [
            {
              itemId: debt.id,
              loanId: receivable.content.loanId,
              term: debt.term,
              planPayDate: debt.planCollectDate,
              amountType: AMOUNT_TYPE.rent,
              planCollectAmount: open,
              onAccountAmount,
            },
          ];
        }),
    )
    .sort((one, other) => one.planPayDate.localeCompare(other.planPayDate));
}
