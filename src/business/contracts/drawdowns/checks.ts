/** What the contracts of a drawdown need before they are saved and handed on. */
import { type FormValues, strict } from '@/core/documents';
import { offer } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import { getFilesOfEach } from '@/files/service';
import type { UnitChecks } from '@/workflow/checks';
import { isReturned, type WorkItem } from '@/workflow/records';
import { asksForSealedCopies, offersOf } from '../accessories/checks';
import type { Offer } from '../rows/AddContract';
import { type ContractList, type ContractRow, isTicked, rowsOf } from '../rows/records';
import { PLAN_MISSING, planOf } from './changedPlanFile';

/** These have their counterparty from the drawdown, or none. */
const WITHOUT_TRADER = ['4', '5', '6', '7', '8'];
const OTHER = '8';

export function listFault(list: ContractList): readonly [chinese: string, english: string] | undefined {
  const rows = rowsOf(list);
  if (!rows.length) return ['未选择担保合同！', 'No contract is chosen!'];
  for (const { contractType, select, trader } of rows) {
    if (!contractType) return ['请选择合同类型！', 'Please choose the kind of contract!'];
    if (isTicked(select) && !trader && !WITHOUT_TRADER.includes(contractType)) {
      return ['请选择交易对手！', 'Please choose the counterparty!'];
    }
  }
  return undefined;
}

/**
 * What a template that lets users choose the kind of a contract finds in its reference data: kinds in which the limit isn't
 * secured are no choice, and what follows from the drawdown itself isn't either.
 */
export function hiddenKinds(secured?: ReadonlySet<string | undefined>) {
  const [guaranteeContract, mortgageContact, pledgeContract] = ['1', '2', '3'].map((kind) =>
    Boolean(secured && !secured.has(kind)),
  );
  const hidden = [true, guaranteeContract, mortgageContact, pledgeContract];
  const _hideParam = offer(
    (option: { name?: string }, selector?: { disabled?: unknown; props?: { disabled?: unknown } }): boolean =>
      Boolean(selector?.disabled || selector?.props?.disabled) ||
      (option.name !== OTHER && (hidden[Number(option.name)] ?? true)),
  );
  return { guaranteeContract, mortgageContact, pledgeContract, _hideParam };
}

/** What is signed anew is ticked anew. */
export const supplementFault = (list: ContractList): ReturnType<typeof listFault> =>
  rowsOf(list).some(({ selectSupp }) => isTicked(selectSupp))
    ? listFault(list)
    : ['请勾选需要重新签署的合同', 'Please tick the contracts that are signed anew'];

interface Step {
  processDefinitionId: string;
  actDefId: string;
}

/** Once the contracts are chosen, the next steps show no others. */
const NARROWED: Readonly<Record<string, keyof ContractRow>> = {
  drawdown_Act4: 'select',
  drawdown_Act5: 'select',
  drawdown_Act6: 'select',
  SupplementaryAgreement_Act2: 'selectSupp',
  SupplementaryAgreement_Act3: 'selectSupp',
};

export const rowsOfStep =
  ({ actDefId }: Step) =>
  (row: ContractRow): boolean => {
    const by = NARROWED[actDefId];
    return !by || isTicked(row[by]);
  };

/** Whoever stands in for the limit, and other agreements with the parties of the drawdown. */
export async function offersFor({ creditUniqueId, factorUniqueId }: FormValues): Promise<Offer[]> {
  const place = { collectionName: 'contract_main_info', serviceName: 'contract' } as const;
  const [guarantees, drawdown] = await Promise.all([
    offersOf(String(creditUniqueId ?? '')),
    strict.getDocumentById({ ...place, id: String(factorUniqueId) }),
  ]);
  const { custId, custName, sellerId, sellerName } = (drawdown?.content.formData ?? {}) as Record<string, string>;
  const parties = [
    [custId, custName],
    [sellerId, sellerName],
  ].filter(([id]) => id);
  const others = parties.map(([trader, traderDisplay]) => ({
    name: `${trStr('其他协议', 'Other agreement')} ${traderDisplay}`,
    // The firm seals such an agreement on paper.
    row: { contractType: OTHER, customerType: 'BP', trader, traderDisplay, factorSignatureMethod: '0' },
  }));
  // What a supplementary agreement adds is signed in it.
  return [...guarantees, ...others].map(({ name, row }) => ({ name, row: { ...row, selectSupp: true } }));
}

/** The day of the payment moved after the contracts had been signed. */
export const isPlanChanged = (work: WorkItem, { rentcommitId }: FormValues): boolean =>
  isReturned(work) && rentcommitId === '1';

const signedContracts = asksForSealedCopies('submit');

/** All that was chosen has to be signed before the money is paid, and so has a plan that changed since. */
export const asksForSignedCopies: UnitChecks = {
  async beforeOperation(pressed) {
    const answer = await signedContracts.beforeOperation?.(pressed);
    if (answer || pressed.operation.applicationDefinitionId !== 'submit') return answer;
    const context = await pressed.context();
    if (!isPlanChanged(pressed.work, context)) return undefined;
    const [copies = []] = await getFilesOfEach([planOf(context)]);
    const former = String(context.formerPlans ?? '').split(',');
    return copies.some(({ id }) => !former.includes(id)) ? undefined : { refuse: PLAN_MISSING };
  },
};
