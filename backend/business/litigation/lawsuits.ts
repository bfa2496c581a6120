/**
 * Cases before court: who keeps them, and what follows from what is written there. The fees of lawyers and courts are made
 * here alone, by what was agreed with them.
 */
import type { Change, CollectionRule, Owned } from '@backend/server/collectionRules';
import type { SignedIn, Store, Stored } from '@backend/server/contract';
import { text } from '@backend/server/texts';
import { allBy } from '@backend/store/finding';
import { isListedRole } from '@backend/store/paramTable';
import { remove, save, withFields } from '@backend/store/versions';
import { isEmptyDraft } from '@backend/workflow/begun';
import { worksOn } from '@backend/workflow/sight';
import { decidedIn } from '@backend/workflow/subjects';
import { isEqual, pick } from 'lodash-es';
import { COLLECTION_DETAIL } from '@/business/collection/records';
import {
  AGENCIES,
  type Agency,
  CASES,
  ENFORCEMENTS,
  type Enforcement,
  FEE_TYPE,
  FEES,
  isOver,
  type LawFee,
  NO,
  PRESERVATIONS,
  SITUATIONS,
  YES,
} from '@/business/litigation/records';
import { isPayable, readAmount, roundTo, sameAmount } from '@/core/money';
import { isEmptyValue } from '@/core/values';

/** Who keeps all cases. */
const KEEPERS = 'roleParameter08';

const byCase = allBy(({ content }) => content.formData.litigationUniqueId);

/** What a collection holds of a case. */
export const ofCase = (
  store: Pick<Store, 'all'>,
  { collectionName }: { collectionName: string },
  id: unknown,
): readonly Stored[] => byCase(store.all(collectionName), id);

/**
 * A document without a case is looked up under an empty id; without the fallback it would be the
 * text "undefined".
 */
const caseOf = (store: Store, { content }: Owned): Stored | undefined =>
  store.find(CASES.collectionName, String(content.formData.litigationUniqueId ?? ''));

/** A case is kept by those whose task that is and by whoever has made it, until it is over. */
const keeps = (user: SignedIn, store: Store, found: Owned): boolean =>
  !isOver(found.content.formData) && (found.createdUserId === user.id || isListedRole(store, KEEPERS, user.roleCodes));

/** Whom the firm sues, and for what, is what was decided on. */
const SUIT = ['custId', 'sellerId', 'guarantorId', 'singleFactorProtocolCode', 'litigationContractDetail'];
/**
 * Compares by content, so a nested value such as litigationContractDetail may be a new object as
 * long as it says the same. A field left out isn't equal to an empty one.
 */
const isSameSuit = ({ content }: Owned, before: Owned): boolean =>
  isEqual(pick(content.formData, SUIT), pick(before.content.formData, SUIT));

/**
 * The rule for the case itself. Its methods use constants that are declared further down, which
 * works because they run after the module has loaded.
 */
export const lawCase: Pick<CollectionRule, 'takes' | 'refusal' | 'remove' | 'objection' | 'onChange' | 'besides'> = {
  besides: ['litigationManagementBasicInfo'],
  refusal: '案件已结案，或不由您负责 / This case is over, or isn’t yours',
  remove: 'nobody',
  // While a case is being decided on, whoever works on that step may write it, whether or not they
  // keep it, and the suit may still change. After that it takes a keeper, and the suit has to stay
  // as it was. A case that isn't stored yet passes here for any user.
  takes(document, user, store) {
    const { id = '' } = document;
    const running = decidedIn(store, CASES.collectionName, id);
    if (running) return worksOn({ store, user }, running.process.id, running.as.pages);
    const before = store.find(CASES.collectionName, id);
    return !before || (keeps(user, store, before) && isSameSuit(document, before));
  },
  // Looks at the value that is being sent: NO is refused as soon as one preservation fee of the
  // case is in payment. `onChange` relies on this, as it removes those fees without asking again.
  objection({ id = '', content }, store) {
    const isPaid = feesOf(store, id, FEE_TYPE.preservation).some(isInPayment);
    return content.formData.isSecurityGuard === NO && isPaid ? PRESERVATION_PAID : undefined;
  },
  /** Who has no lawyer pays none, and neither who has nothing preserved. */
  onChange({ store, now }) {
    if (!now) return;
    const { isAgent, isSecurityGuard } = now.content.formData;
    if (isAgent === NO) {
      // Each engagement's fees are dropped through its id before the engagements themselves are
      // removed. Fees in payment are spared by `dropFees` and stay with the case.
      const agencies = ofCase(store, AGENCIES, now.id);
      for (const { id } of agencies) dropFees(store, 'AgencyIUniqueId', id);
      removeAll(store, AGENCIES, agencies);
    }
    if (isSecurityGuard === NO) {
      // Takes the preservation fees of the case together, whether they came from an engagement or
      // were entered by hand, and then the preservations.
      removeAll(store, FEES, feesOf(store, now.id, FEE_TYPE.preservation));
      removeAll(store, PRESERVATIONS, ofCase(store, PRESERVATIONS, now.id));
    }
  },
};

const PRESERVATION_PAID = text([
  '律师代理费（保全)有实际支付记录时，是否保全字段不可再修改为否！',
  'Lawyers’ fees for the preservation are being paid or were paid: it stays',
]);

const removeAll = (
  store: Store,
  { collectionName }: { collectionName: string },
  documents: readonly Stored[],
): void => {
  remove(
    store,
    collectionName,
    documents.map(({ id }) => id),
  );
};

/**
 * The fees of one kind in a case, whatever they were made by.
 */
const feesOf = (store: Store, caseId: string, type: string) =>
  ofCase(store, FEES, caseId).filter(({ content }) => content.formData.feeType === type);

/** From the beginning of its payment on, a fee stays as it is. */
const isInPayment = ({ content }: Owned): boolean => Boolean(content.formData.planCollectDate);

const ofOthers = '案件审批中、已结案，或不由您负责 / This case is being decided on, is over, or isn’t yours';

/** What belongs to a case follows it; nothing is added while it is only applied for. */
export const partOfCase: Pick<CollectionRule, 'takes' | 'refusal'> = {
  refusal: ofOthers,
  // An empty draft passes without a case, as it holds nothing yet. Otherwise the case has to
  // exist, has to be out of its approval and has to be kept by this user; a missing
  // litigationUniqueId therefore means a refusal.
  takes(document, user, store) {
    if (isEmptyDraft(document)) return true;
    const found = caseOf(store, document);
    return Boolean(found && !decidedIn(store, CASES.collectionName, found.id) && keeps(user, store, found));
  },
};

/** These are made by what was agreed, and by their payment. */
const MARKS = ['isRemove', 'isLawFeeFlow', 'planCollectDate', 'collectDate', 'AgencyIUniqueId', 'EnforceUniqueId'];
/**
 * Leaves out fields that are absent, so a document without a mark and one where it is an empty
 * string aren't equal.
 */
const marksOf = ({ content }: Owned) => pick(content.formData, MARKS);

/** Fees that nobody has agreed on beforehand are entered by hand. */
export const lawFee: CollectionRule = {
  refusal:
    '此费用由系统生成、已在付款流程中，或案件不由您负责 / This fee follows from an agreement, is being paid, or isn’t yours',
  // A stored fee can be changed if it was entered by hand, isn't in payment and keeps its marks. A
  // new one may carry no mark at all; even '0' counts as one here, because a text that isn't empty
  // is truthy. So nobody can pass off a typed fee as a made one or set its payment dates. The
  // rules of the case come on top.
  takes(fee, user, store) {
    const before = store.find(FEES.collectionName, fee.id ?? '');
    const isOwn = before
      ? isEqual(marksOf(fee), marksOf(before)) && isByHand(before) && !isInPayment(before)
      : Object.values(marksOf(fee)).every((mark) => !mark);
    return isOwn && Boolean(partOfCase.takes?.(fee, user, store));
  },
  // An empty amount is let through and counts as 0 in `onChange`. This `isPayable` comes from the
  // money helpers and judges an amount; the one in feePayments.ts has the same name but judges a
  // whole fee. -5 and 0.001 are both refused.
  objection: ({ content }) =>
    isEmptyValue(content.formData.feeMoney) || isPayable(content.formData.feeMoney)
      ? undefined
      : '费用金额应大于0且精确到分！ / A fee has to be more than 0, in yuan and cents!',
  // Nothing has been paid on a fee that a form may still change, so all of it is open: entering
  // 300 sets unCollectAmount to 300. It is written just when the two differ, which spares a second
  // write on every other save.
  onChange({ store, now, by }) {
    const open = now && readAmount(now.content.formData.feeMoney || 0);
    if (now && !sameAmount(now.content.formData.unCollectAmount as number, open)) {
      store.put(FEES.collectionName, withFields(now, { unCollectAmount: open }), by);
    }
  },
};

/**
 * Made fees carry NO in isRemove, so any other value, also none, means that somebody entered the
 * fee.
 */
const isByHand = ({ content }: Owned): boolean => content.formData.isRemove !== NO;

/** What the payment of its fees relies on stays from then on. */
const keepsPaid =
  (
    { collectionName }: { collectionName: string },
    source: Source,
    fields: readonly string[],
    refusal: string,
  ): CollectionRule['objection'] =>
  ({ id = '', content }, store) => {
    // For a new document there is nothing before, and the fields differ. It still passes, because
    // `madeBy` finds no fees for an empty id.
    const before = store.find(collectionName, id)?.content.formData;
    const isSame = isEqual(pick(content.formData, fields), pick(before, fields));
    return !isSame && madeBy(store, source, id).some(isInPayment) ? refusal : undefined;
  };

/**
 * keepsPaid runs while the module loads, and `partOfCase` is spread then, too. Both have to stand
 * above this rule, as the constants would not be set yet otherwise.
 */
export const agency: CollectionRule = {
  ...partOfCase,
  objection: keepsPaid(
    AGENCIES,
    'AgencyIUniqueId',
    ['lawsuitAgencyFee', 'securityAgencyFee', 'vendorID', 'agency', 'taxBank', 'taxBankAcc'],
    '律师代理费已在付款流程中或已支付，代理费和收款信息不可再修改 / The fees of this law firm are being paid or were paid: amounts and accounts stay',
  ),
  // Runs on each change, also on removal, and fits the fees to the engagement as it is now.
  onChange: (change) => renewFees(change, 'AgencyIUniqueId', agencyFees),
};

/**
 * Built once and kept apart, because the enforcement has a check of its own to make first.
 */
const keepsFeePaid = keepsPaid(
  ENFORCEMENTS,
  'EnforceUniqueId',
  ['executionFee', 'court', 'courtBank', 'courtBankAcc'],
  '执行费已在付款流程中或已支付，金额和收款信息不可再修改 / The fee of this enforcement is being paid or was paid: amount and account stay',
);

export const enforcement: CollectionRule = {
  ...partOfCase,
  // A fee of 100 needs both the bank and the account; an empty fee or 0 needs neither. Only then
  // comes the question whether a payment already relies on the old values.
  objection(document, store) {
    const { executionFee, courtBank, courtBankAcc }: Enforcement = document.content.formData;
    // Nobody could pay it otherwise.
    if (readAmount(executionFee || 0) > 0 && !(courtBank && courtBankAcc)) {
      return '有执行费时请填写法院开户行和法院账号 / The court’s fee needs its bank and account number';
    }
    return keepsFeePaid?.(document, store);
  },
  onChange: (change) => renewFees(change, 'EnforceUniqueId', enforcementFees),
};

/**
 * The fields of a fee that can name the document it was made by. `renewFees` writes them and
 * `madeBy` searches by them.
 */
type Source = 'AgencyIUniqueId' | 'EnforceUniqueId';

/**
 * The empty id is caught first; it would otherwise match fees whose link is an empty string.
 */
const madeBy = (store: Store, source: Source, id: string): Stored[] =>
  id ? store.all(FEES.collectionName).filter(({ content }) => content.formData[source] === id) : [];

/**
 * Used when a document is saved or goes, and when a case gives up its lawyers. What is in payment
 * is left out each time.
 */
const dropFees = (store: Store, source: Source, id: string): void =>
  removeAll(
    store,
    FEES,
    madeBy(store, source, id).filter((fee) => !isInPayment(fee)),
  );

/** The fees that follow from a document are made anew with it. One that is being paid stays, also when the document goes. */
function renewFees(
  { store, before, now, by }: Change,
  source: Source,
  feesBy: (one: Stored, lawsuit: Stored) => LawFee[],
): void {
  // After a removal there is no `now`, and `before` tells the id. The old fees are dropped before
  // anything else, so they also go when the document is gone or its case can't be found.
  const { id } = now ?? before ?? { id: '' };
  dropFees(store, source, id);
  const lawsuit = now && caseOf(store, now);
  if (!lawsuit) return;
  const { custId, singleFactorProtocolCode } = lawsuit.content.formData as {
    custId?: string;
    singleFactorProtocolCode?: string;
  };
  for (const fee of feesBy(now, lawsuit)) {
    // One of each kind, however often it is saved.
    const feeId = `${id}fee${fee.feeType}`;
    // Whatever is still there has survived `dropFees`, so it is in payment. Skipping it keeps its
    // amount and dates from being overwritten.
    if (store.find(FEES.collectionName, feeId)) continue;
    // The link and isRemove mark the fee as made, which closes it to changes by hand. The debtor
    // and the agreements are copied from the case as it stands now, and the whole amount is open.
    const formData = {
      ...{ ...fee, [source]: id, litigationUniqueId: lawsuit.id, isRemove: NO, isLowAdvance: NO, payContent: '01' },
      ...{ debtorUniqueId: custId, singleFactorProtocolCode, unCollectAmount: fee.feeMoney },
      fileUploadId: `${by}_${feeId}`,
    };
    save(
      store,
      FEES.collectionName,
      { id: feeId, uniqueId: feeId, schemaUniqueCode: 'litigationManagementFee', content: { formData } },
      by,
    );
  }
}

/**
 * Turns an engagement into one fee for the lawsuit and one for the preservation, both to the same
 * payee. The names cross over: the fee's taxBank holds the law firm, and the engagement's taxBank
 * goes into taxBankName.
 */
function agencyFees({ content }: Stored, lawsuit: Stored): LawFee[] {
  const {
    lawsuitAgencyFee,
    securityAgencyFee,
    vendorID,
    lawUniqueId,
    agency: firm,
    taxBank,
    taxBankAcc,
  }: Agency = content.formData;
  // The case decides this, not the engagement. Without a preservation the amount becomes false and
  // the fee is left out, even if one was agreed on.
  const isPreserved = lawsuit.content.formData.isSecurityGuard === YES;
  const payee = {
    lawUniqueId,
    payeeID: vendorID,
    payeeName: firm,
    lawFirmName: firm,
    taxBank: firm,
    taxBankName: taxBank,
    taxBankAcc,
  };
  const fees = [
    [FEE_TYPE.lawsuit, lawsuitAgencyFee],
    [FEE_TYPE.preservation, isPreserved && securityAgencyFee],
  ] as const;
  // 5000 and '800.50' in a case with a preservation give two fees, 04 with 5000 and 02 with 800.5.
  // An empty amount or 0 gives none.
  return fees.flatMap(([feeType, amount]) => (amount ? feeOf(feeType, amount, payee) : []));
}

/**
 * Like `agencyFees`, with the court as the payee and a single fee. The lawsuit that `renewFees`
 * also hands over isn't needed here.
 */
function enforcementFees({ content }: Stored): LawFee[] {
  const { executionFee, court, courtBank, courtBankAcc }: Enforcement = content.formData;
  const payee = {
    payeeName: court,
    lawFirmName: court,
    taxBank: court,
    taxBankName: courtBank,
    taxBankAcc: courtBankAcc,
  };
  return executionFee ? feeOf(FEE_TYPE.enforcement, executionFee, payee) : [];
}

/**
 * Returns a list so that no fee is simply an empty one. The test comes after rounding, so an
 * amount that rounds to 0 makes no fee, and neither does a negative one.
 */
function feeOf(feeType: string, amount: number | string, payee: Partial<LawFee>): LawFee[] {
  const feeMoney = roundTo(amount);
  return feeMoney > 0 ? [{ ...payee, feeType, feeMoney }] : [];
}

/** A settlement changes how the receivables of its case are collected; without it they are as they were before. */
export const settlement: CollectionRule = {
  ...partOfCase,
  // The id comes from whichever version exists, while `now` alone tells whether the settlement
  // still stands.
  onChange: ({ store, before, now, by }) => updateReceivableSituation(store, (now ?? before)?.id ?? '', now, by),
};

function updateReceivableSituation(
  store: Store,
  compromiseUniqueId: string,
  settled: Stored | undefined,
  by?: string,
): void {
  const known = store
    .all(SITUATIONS.collectionName)
    .filter(({ content }) => content.formData.compromiseUniqueId === compromiseUniqueId);
  // The settlement is gone: its situation isn't removed but set to 2, collection by the contract.
  // If none was stored, nothing happens.
  if (!settled) {
    for (const one of known) save(store, SITUATIONS.collectionName, withFields(one, { receivableWay: '2' }), by);
    return;
  }
  // causeOfBankruptcy is read as an amount here and goes before claimAmount. Just null or
  // undefined lets the next one in, so a 0 in the first is kept.
  const { litigationUniqueId, causeOfBankruptcy, claimAmount, settlementDate } = settled.content.formData;
  // Derived from the settlement, so saving it again writes the same situation and doesn't add a
  // second one.
  const id = `${compromiseUniqueId}situation`;
  const formData = {
    ...{ litigationUniqueId, compromiseUniqueId, receivableWay: '1', settledOn: settlementDate },
    amount: readAmount((causeOfBankruptcy ?? claimAmount ?? 0) as number),
    singleFactorProtocolCode: caseOf(store, settled)?.content.formData.singleFactorProtocolCode,
  };
  save(store, SITUATIONS.collectionName, { id, uniqueId: id, content: { formData } }, by);
}

/** What happens at court stands among what collection has done about the customer. */
export const courtEvent = (
  link: 'RegisterUniqueId' | 'JudgmentUniqueId',
  traceType: string,
  told: (fields: Record<string, unknown>) => readonly [date: unknown, details: string],
): CollectionRule => ({
  ...partOfCase,
  // Keeps one record for each event, and removes it with the event. `link` names the field that
  // ties the two together, and `told` picks the date and the words from the event's form.
  onChange({ store, before, now, by }) {
    const { id } = now ?? before ?? { id: '' };
    if (!now) {
      const records = store
        .all(COLLECTION_DETAIL.collectionName)
        .filter(({ content }) => content.formData[link] === id);
      removeAll(store, COLLECTION_DETAIL, records);
      return;
    }
    // A case may name several debtors, separated by commas, and the first one gets the record:
    // 'cust1,cust2' leads to cust1. Without a case or a customer nothing is recorded.
    const [debtor = ''] = String(caseOf(store, now)?.content.formData.custId ?? '').split(',');
    const customer = store.find('customer_basic_info_res', debtor);
    if (!customer) return;
    const { custId, custName, collector } = customer.content.formData as Record<string, unknown>;
    const [date, traceDetails] = told(now.content.formData);
    // The customer's own custId is written here, and the id of its document goes into uniqueId.
    // The last entry is what the removal above searches by; without it the record would stay
    // behind.
    const formData = {
      ...{ custId, uniqueId: customer.id, custName, collector, traceCreator: by },
      ...{ collectionMethod: '4', traceType, traceDate: String(date ?? ''), traceDetails, [link]: id },
    };
    // The id follows from the event, so a corrected hearing or judgment replaces its record.
    save(
      store,
      COLLECTION_DETAIL.collectionName,
      { id: `${id}record`, uniqueId: `${id}record`, content: { formData } },
      by,
    );
  },
});
