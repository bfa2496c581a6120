/** Contracts are signed electronically on a platform that the contract service speaks to. */
import { demandItems } from '@/admin/params';
import { type FormValues, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { strictData } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { COLLECTIONS } from './kinds';
import { type ElectronicSeal, judgeSignatureType } from './sealRules';

export { judgeSignatureType };

/** The parameters of a signing, all of them texts; the name is the service's. */
type Parameters = Record<keyof typeof MISSING, string | undefined>;

export interface SigningRequest {
  paramsters: Partial<Parameters>;
  file: { fileFlag?: string; fileUniqueIds?: readonly string[] };
}

/** What is said when one is empty, in the order in which they are checked. */
const MISSING = {
  contractNum: ['合同编号不能为空!', 'The contract has no number!'],
  customerName: ['客户姓名不能为空!', 'The customer has no name!'],
  contractType: ['合同类型不能为空!', 'The type of the contract is missing!'],
  signType: ['签章类型不能为空!', 'The signature type is missing!'],
  signOrder: ['盖章顺序不能为空!', 'The order of the seals is missing!'],
  source: ['发起源头类型不能为空!', 'Where the signing begins is missing!'],
  signPage: ['盖章页码不能为空!', 'The page of the seal is missing!'],
  ownerMail: ['签章发起人邮箱不能为空!', 'You have no e-mail address!'],
  stampKeeperEmail: ['Quorlen盖章人员邮箱不能为空!', "The e-mail address of Quorlen's sealing officer is missing!"],
} as const;

/** Signed by nobody who would have to be named. */
const NAMELESS = ['OS', 'SS'];

const isMissing = (value: unknown): boolean =>
  Array.isArray(value) ? value.length < 2 && isEmptyValue(value[0]) : isEmptyValue(value) || value === 0;

/** Whether a request says all that it needs; what is missing first is told. */
export function judgeEmpty({ object: { paramsters, file } }: { object: SigningRequest }): boolean {
  const isNameless = NAMELESS.includes(paramsters.signType ?? '');
  const missing = Object.entries(MISSING).find(
    ([name]) => !(name === 'customerName' && isNameless) && isMissing(paramsters[name as keyof Parameters]),
  )?.[1];
  const text = missing
    ? trStr(missing[0], missing[1])
    : isMissing(file.fileFlag)
      ? `fileFlag${trStr('不能为空!', ' is missing!')}`
      : isMissing(file.fileUniqueIds) &&
        trStr('合同文件不能为空!', 'There is no file to sign: please preview it first!');
  if (text) message.warning(text);
  return !text;
}

interface Answer {
  state: 'waiting' | 'signed' | 'refused';
  reason?: string;
}

const post = (call: string, body: object) =>
  strictData<Answer>(`/api/contract/ElectronicSign/${call}`, { method: 'POST', body });

export const ESInterface = ({ object }: { object: SigningRequest }): Promise<Answer> => post('CreateSign', object);

interface ReadBack {
  contractCode: string;
  /** Where the signed document is filed. */
  fileId: string;
  mark: string;
  contractType: string;
}

export const SyncInterface = ({ contractCode, ...where }: ReadBack): Promise<Answer> =>
  post('GetSignInfoOne', { contractNum: contractCode, ...where });

/** The files of a contract: made from its template ("P", "P1"), or uploaded ("W"). */
type ContractFile =
  | { flag: 'P'; contractId: string; flowId: string; listId: string }
  | { flag: 'W'; mark: string; fileId: string }
  | { flag: 'P1'; flowMark: string; flowId?: string };

const MADE = { serviceName: 'archive', collectionName: 'pageoffice_file' } as const;

/** The ids of the files that are to be signed; nothing when there are none. */
export async function getFilePath({ newFile }: { newFile: ContractFile }): Promise<string[] | undefined> {
  if (newFile.flag === 'W') {
    const { flag: _, ...condition } = newFile;
    const files = await strict.getDocuments({
      serviceName: 'archive',
      collectionName: 'webfs_file',
      condition,
    });
    return files.length ? files.map(({ uniqueId }) => uniqueId ?? '') : undefined;
  }
  const { flowId = '' } = newFile;
  const condition = { flowId, isArchive: 'true', ...(newFile.flag === 'P1' && { flowMark: newFile.flowMark }) };
  const made = await strict.getDocuments({ ...MADE, condition });
  const newest = made.findLast(({ content }) => newFile.flag === 'P1' || isMadeFor(content.formData, newFile));
  return newest && [newest.uniqueId ?? ''];
}

/** A preview names the contract and its row in the list, or one of them alone. */
function isMadeFor({ uniqueId, listId }: FormValues, of: { contractId: string; listId: string }): boolean {
  return listId ? listId === of.listId : uniqueId === of.contractId || uniqueId === of.listId;
}

/** Under which mark the signed document is filed, unless the page has one of its own. */
const MARKS: Readonly<Record<string, string>> = { DG_A: 'drawdown', DG_B: 'DGrentTab' };
const SCHEDULE = '9';
const SCHEDULE_MARK = 'gradationDeliverApprovall';

interface Signed {
  /** The id of the document in which the contract is kept. */
  contractId: string;
  /** The row of the list of contracts. */
  listId: string;
  flowId: string;
  /** "DG_B" is the changed repayment plan of a single agreement. */
  DG_contractType: 'DG_A' | 'DG_B';
  /** Where the page looks for the signed document. */
  mark?: string;
}

interface ToSign extends Signed {
  contractType: string;
  /** "1": made from its template. */
  isFormContract: string;
  /** Where any other text was uploaded. */
  text?: { mark: string; fileId: string };
  userInfo?: { email?: string };
}

interface ToRead extends Signed {
  record: { contractType?: string; contractCode?: string; uniqueId?: string };
}

const markOf = (contractType: string, { mark, DG_contractType }: Signed): string =>
  mark ?? (contractType === SCHEDULE ? SCHEDULE_MARK : (MARKS[DG_contractType] ?? ''));

async function contractFor(contractType: string, id: string): Promise<FormValues> {
  const collectionName = COLLECTIONS[contractType] ?? 'contract_accessory_info';
  const contract = await strict.getDocumentById({ serviceName: 'contract', collectionName, id });
  return contract?.content.formData ?? {};
}

const codeOf = ({ accessoryCode, singleFactorProtocolCode, ContractCode }: FormValues) =>
  (accessoryCode || singleFactorProtocolCode || ContractCode) as string | undefined;

/** Asks all parties to sign a contract. */
export async function electronicSignayure(given: ToSign): Promise<void> {
  const { contractType, contractId, isFormContract, flowId, listId, userInfo } = given;
  const source = markOf(contractType, given);
  const newFile: ContractFile =
    isFormContract === '1'
      ? { flag: 'P', contractId, flowId, listId }
      : { flag: 'W', ...(given.text ?? { mark: 'contract', fileId: listId }) };
  const [contract, settings, fileUniqueIds] = await Promise.all([
    contractFor(contractType, contractId),
    demandItems('electronicSign'),
    getFilePath({ newFile }),
  ]);
  const setting = (wanted: string) => settings.find(({ name }) => name === wanted)?.shortName;
  const [seal] = (contract.electronicSignatureList ?? []) as readonly ElectronicSeal[];
  const object: SigningRequest = {
    paramsters: {
      contractNum: codeOf(contract),
      customerName: (contract.traderDisplay ?? contract.sellerName ?? contract.custName) as string | undefined,
      contractType,
      // The firm and its counterparty sign what says nothing else.
      signType: seal?.signatureType ?? (contract.signatureType as string | undefined) ?? 'BS',
      signOrder: setting('signOrder'),
      source,
      signPage: setting('signPage'),
      ownerMail: userInfo?.email,
      stampKeeperEmail: setting('stampKeeperEmail'),
    },
    file: { fileFlag: newFile.flag, fileUniqueIds },
  };
  if (!judgeEmpty({ object })) return;
  await ESInterface({ object });
  message.success(trStr('已发起电子签章，等待各方签署', 'The parties were asked to sign'));
}

/** Asks how a signing stands. A signed document is filed with the files of its row. */
export async function synchronization({ record, contractId, listId, ...given }: ToRead): Promise<void> {
  const { contractType = SCHEDULE } = record;
  const contractCode = codeOf(await contractFor(contractType, contractId)) ?? record.contractCode ?? '';
  const mark = markOf(contractType, { contractId, listId, ...given });
  const { state, reason = '' } = await SyncInterface({ contractCode, fileId: listId, mark, contractType });
  if (state === 'signed')
    message.success(trStr('各方已签署，签署文件已归档', 'All have signed; the document is filed'));
  else if (state === 'refused') message.error(`${trStr('签署未完成', 'Not signed')}: ${trStr(...bothIn(reason))}`);
  else message.info(trStr('等待各方签署，请稍后再同步', 'The parties have yet to sign, please ask again later'));
}

/** Reasons of the server stand in both languages. */
const bothIn = (reason: string): [string, string?] => reason.split(' / ') as [string, string?];
