/** What must be right before the contracts of a limit are saved, and before they are handed on. */

import { paramUtil } from '@/admin/params';
import type { Limit } from '@/business/credit/records';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { isUpload } from '@/files/service';
import type { UnitChecks } from '@/workflow/checks';
import type { WorkItem } from '@/workflow/records';
import type { Offer } from '../rows/AddContract';
import type { Filing } from '../rows/filing';
import { filesIn, isSealedIn, isSignedIn, sealedCopyMissing } from '../rows/filing';
import { type ContractList, type ContractRow, chosenOf, LIST, rowsOf } from '../rows/records';
import { OF_DRAWDOWN } from '../rows/texts';
import { CONTRACT } from './contracts';

type Fault = readonly [chinese: string, english: string];

async function limitOf(id: string): Promise<Limit | undefined> {
  const place = { collectionName: 'limit_credit_info_res', serviceName: 'credit' } as const;
  return id ? (await strict.getDocumentByUniqueId({ ...place, id }))?.content.formData : undefined;
}

const securing = ({ guarantees = [] }: Limit = {}) => new Set(guarantees.map(({ guaranteeType }) => guaranteeType));

/** The kinds of contracts by which a limit is secured. */
export const securitiesOf = async (limitId: string) => securing(await limitOf(limitId));

/** Contracts secure a limit in the ways that it was granted for. */
export async function listFault(list: ContractList, limitId: string): Promise<Fault | undefined> {
  const rows = rowsOf(list);
  if (!rows.length) return ['未选择担保合同！', 'No contract is chosen!'];
  const limit = await limitOf(limitId);
  if (!limit) return ['获取授信基本信息出错！', 'The limit could not be found!'];
  const kinds = securing(limit);
  const chosen = new Set(chosenOf(list));
  for (const row of rows) {
    if (!row.contractType) return ['请选择 合同类型', 'Please choose the kind of contract'];
    if (!chosen.has(row)) continue;
    if (!row.trader) return ['请选择 交易对手', 'Please choose the counterparty'];
    if (!kinds.has(row.contractType)) {
      return ['不能选择授信范围之外的合同类型！', 'The limit is not secured in this way!'];
    }
  }
  return undefined;
}

/** Whoever stands in for the limit can sign a further contract. */
export async function offersOf(limitId: string): Promise<Offer[]> {
  const [limit, kinds] = await Promise.all([limitOf(limitId), paramUtil.get('guaranteeType')]);
  return (limit?.guarantees ?? []).map(({ guaranteeType, guarantorId, guarantorName, guarantorType = 'BP' }) => ({
    name: `${paramUtil.display(kinds, guaranteeType)} ${guarantorName}`,
    row: {
      limitId,
      limitCode: limit?.limitCode,
      contractType: guaranteeType,
      customerType: guarantorType,
      trader: guarantorId,
      traderDisplay: guarantorName,
    },
  }));
}

/** The first chosen row whose contract nobody has filled in and saved. */
async function withoutContract(list: ContractList, listId: string): Promise<ContractRow | undefined> {
  const contracts = await strict.getDocuments({ ...CONTRACT, condition: { contractListUniqueId: listId } });
  const filled = new Set(contracts.filter(({ content }) => content.formData._isValidate).map(({ id }) => id));
  return chosenOf(list).find(
    ({ contractId, contractType = '' }) => !OF_DRAWDOWN.includes(contractType) && !filled.has(contractId ?? ''),
  );
}

/** Whoever saves the list reads which contract is still to be filled in. */
export async function isFilledIn(list: ContractList, listId: string): Promise<boolean> {
  const missing = await withoutContract(list, listId);
  const name = missing?.contractCode || missing?.traderDisplay;
  if (missing) message.info(trStr(`请填写${name}的合同信息`, `Please fill in the contract of ${name}`));
  return !missing;
}

interface Asked {
  /** The operation that waits for the files. */
  operation: string;
  of: (row: ContractRow, work: WorkItem) => boolean;
  place: 'text' | 'sealed';
  refusal: (row: ContractRow) => Fault;
}

/** The files of these contracts have to be there before the task is handed on. */
export const asksForFiles = ({ operation: wanted, of, place, refusal }: Asked): UnitChecks => ({
  async beforeOperation({ operation, work, context }) {
    if (operation.applicationDefinitionId !== wanted) return undefined;
    const id = String((await context()).contractListUniqueId ?? '');
    const list = await strict.getDocumentByUniqueId({ ...LIST, id });
    const filing: Filing = filesIn(work.processDefinitionId)[place];
    for (const row of rowsOf(list?.content.formData).filter((one) => of(one, work))) {
      if (!(await isUpload({ ...filing(row, work.processInstId) }))) return { refuse: refusal(row) };
    }
    return undefined;
  },
});

export const asksForTexts = asksForFiles({
  operation: 'submit',
  of: (row, work) => isSignedIn(work.processDefinitionId, row) && row.isFormContract === '0',
  place: 'text',
  refusal: ({ contractCode: code = '' }) => [
    `${code}合同为非标准合同，请上传合同!`,
    `${code} is not the standard text, please upload it!`,
  ],
});

export const asksForSealedCopies = (operation: string) =>
  asksForFiles({
    operation,
    of: (row, work) => isSealedIn(work.processDefinitionId, row),
    place: 'sealed',
    refusal: sealedCopyMissing,
  });
