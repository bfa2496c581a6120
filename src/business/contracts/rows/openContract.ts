/** Fills in the contract behind a row. Row and document name each other, and say the same of whom it binds. */
import { askToDelete } from '@/components/askToDelete';
import { now } from '@/core/clock';
import type { FormValues } from '@/core/documents';
import { generateId } from '@/core/ids';
import { formatAmount } from '@/core/money';
import { signedInUser } from '@/core/user';
import { openForm } from '@/forms/openForm';
import { taskGuide } from '@/workflow/guide';
import type { AccessoryContract } from '../accessories/contracts';
import { askForOnePlace, askingForPlace, placeOfOthers, takePlace } from '../accessories/signingPlace';
import { filesIn, IN_RENEWAL } from './filing';
import { type ContractRow, rowsOf } from './records';
import type { Shown } from './shown';
import { hasTemplate } from './texts';

const FORM = { code: 'accessoryContract', service: 'contract', size: 'full' } as const;

/** Agreements are filled in at steps of their own. */
const AGREEMENTS: Readonly<Record<string, string>> = {
  4: 'contractFactorMain',
  6: 'singleFactorProtocol',
  9: 'instalmentSchedule',
};

/**
 * Shows the contract and ends, or lets it be edited between two saves of the list. The first,
 * skipped when nothing is unsaved, puts the row on record; the second stores what the contract
 * told it. A first save that fails, or a form closed without a result, ends it early.
 */
export async function openContract(
  row: ContractRow,
  { place, context, isReadonly, isSealing, page, standings }: Shown,
): Promise<void> {
  const step = { props: place };
  const guide = taskGuide.getTaskGuideProps(step);
  const title = [row.contractCode || '合同信息', row.contractCode || 'Contract'] as const;
  const list = page();
  // A row of type "6" finds `singleFactorProtocol`; one of type "2" finds nothing and gets the
  // accessory form. Finding an agreement also leads into the readonly branch below.
  const agreement = AGREEMENTS[row.contractType ?? ''];
  const definition = taskGuide.getProcDefId(step);
  const refData = {
    businessType: context.businessType,
    customerType: row.customerType,
    text: filesIn(definition).text(row, taskGuide.getProcInstId(step) ?? ''),
  };
  // What is sealed is what was decided on.
  if (isReadonly || isSealing || !list || agreement) {
    const code = agreement ?? FORM.code;
    await openForm({ ...FORM, code, title, id: row.contractId, readonly: true, props: { ...guide, refData } });
    return;
  }
  // The contract names its row, which has to be there by then.
  if (list.isUnsaved && !(await list.saveButNotValidHandler(false, { isQuiet: true }))) return;
  const limitId = String(row.limitId ?? context.creditUniqueId ?? '');
  // With `||` an empty text, too, gives way to the id of the list's own document. It stays below
  // the save, to read the state that the list has afterwards.
  const contractListUniqueId = context.contractListUniqueId || list.state.auditFormData?.uniqueId;
  const deal = { limitId, listId: contractListUniqueId, definition, contractId: row.contractId };
  const links: FormValues = {
    contractListUniqueId,
    listId: row.id,
    contractType: row.contractType,
    limitId,
    ...(definition === IN_RENEWAL && { renewalStatus: taskGuide.getProcInstId(step) }),
  };
  // Only a contract without a document gets starting values, and only for that one is
  // `placeOfOthers` asked.
  const filled = await openForm({
    ...FORM,
    title,
    id: row.contractId,
    values: row.contractId ? undefined : { ...begun(row, context), signContractAddress: await placeOfOthers(deal) },
    props: {
      refData,
      appendData: links,
      wrapSchema: askingForPlace(deal),
      validate: (form) => askForOnePlace(form.getFormData(), deal),
    },
  });
  if (!filled) return;
  await takePlace(filled.formData, deal);
  const told = toldBy(filled.id, filled.formData as AccessoryContract);
  // The rows are read from the form again, as they may have changed while the contract was open.
  // Only the row with this id takes over what was told.
  const contractList = rowsOf(list.getFormData()).map((one) => (one.id === row.id ? { ...one, ...told } : one));
  list.formChangeHandler({ contractList });
  await list.saveButNotValidHandler(false, { isQuiet: true });
  standings.retry();
}

/** What a row says of its contract. */
const toldBy = (contractId: string, contract: AccessoryContract): Partial<ContractRow> => {
  // An empty code is left out, so that the row keeps the one it has. The other fields are copied
  // as they are: an amount missing from the contract replaces 500 in the row with `undefined`.
  const { isFormContract, traderDisplay, guaranteeAmount, accessoryCode: contractCode } = contract;
  return { contractId, isFormContract, traderDisplay, guaranteeAmount, ...(contractCode && { contractCode }) };
};

/** What a new contract says before anybody has written in it. */
const begun = (row: ContractRow, context: FormValues): FormValues => {
  const { customerType, trader, traderDisplay, limitId = context.creditUniqueId, limitCode = context.limitCode } = row;
  const { custId, custName } = context;
  // One trader fills the single fields, a list of one and a list of ids, so that the three agree
  // from the start.
  const party = { trader, traderDisplay, traderList: [{ trader, traderDisplay }], guaraitorId: [trader], customerType };
  const resolves = { enterpriseGuaranteeList: [{ guarantorId: trader, guarantorName: traderDisplay }] };
  return {
    ...{
      custId,
      custName,
      creditUniqueId: limitId,
      limitCode,
      isFormContract: hasTemplate(row.contractType) ? '1' : '0',
      state: '1',
    },
    ...party,
    ...(row.contractType === '1' && customerType === 'BP' && resolves),
  };
};

/** A row of its own, whose contract is filled in right away. */
export async function addContract(given: Partial<ContractRow>, shown: Shown): Promise<void> {
  const id = generateId(signedInUser().currentUser?.id, 'contract', 0);
  const row: ContractRow = { id, uniqueId: id, select: true, createdTime: now().valueOf(), ...given };
  const page = shown.page();
  if (!page) return;
  // So far only the form holds the row; `openContract` sees to the saving. The row stays in the
  // list even when its contract is closed without a result.
  page.formChangeHandler({ contractList: [...rowsOf(page.getFormData()), row] });
  await openContract(row, shown);
}

/** Its draft goes with it when the list is handed in. */
export async function removeContract(row: ContractRow, { page }: Shown): Promise<void> {
  const { id, traderDisplay, contractCode, guaranteeAmount } = row;
  const list = page();
  // Without a code the amount tells the row apart in the question. With neither, or with an amount
  // of 0, the number is empty.
  const number = contractCode || (guaranteeAmount ? formatAmount(guaranteeAmount) : '');
  const isSure = await askToDelete([{ name: traderDisplay ?? '', number }]);
  if (!list || !isSure) return;
  // The `row` of the filter is each one in turn; the one to go is known by the `id` taken out
  // above. Reading the list after the answer keeps what changed in the meantime.
  list.formChangeHandler({ contractList: rowsOf(list.getFormData()).filter((row) => row.id !== id) });
  // Not every step with this list has a button that saves it.
  await list.saveButNotValidHandler(false, { isQuiet: true });
}
