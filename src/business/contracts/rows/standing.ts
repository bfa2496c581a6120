/** How far each contract of a list is: filled in, written, labelled, sealed, signed and filed. */
import { strict } from '@/core/documents';
import { strictData, strictRequest } from '@/core/request';
import { taskGuide } from '@/core/taskGuide';
import { stepOf } from '@/files/office/request';
import { getFilesOfEach } from '@/files/service';
import { documentsOf } from '@/lists/query/documents';
import type { UnitPlace } from '@/workflow/records';
import { type AccessoryContract, CONTRACT } from '../accessories/contracts';
import { COLLECTIONS } from '../signing/kinds';
import { filesIn } from './filing';
import type { ContractRow } from './records';
import { type Deal, textFor, type WrittenText } from './texts';

type Text = 'none' | 'changed' | 'current';
type Signing = 'waiting' | 'signed' | 'refused';

export interface Standing {
  contract?: AccessoryContract;
  /** The template from which it is written; none for a text that is uploaded. */
  written?: WrittenText;
  text: Text;
  signing?: Signing;
  isFiled: boolean;
}

/** The first thing that a contract lacks. */
export type Missing = 'contract' | 'text' | 'newText' | 'signedAgain' | 'signatures' | 'seal';

export function missingOf({ contract, text, signing, isFiled }: Standing, isSealing: boolean): Missing | undefined {
  if (!contract?._isValidate) return 'contract';
  // A sealed copy tells what was signed. Where a later day is agreed on, a changed plan is signed beside it.
  if (isSealing && isFiled) return undefined;
  if (text === 'none') return 'text';
  if (text === 'changed') return 'newText';
  if (!isSealing) return undefined;
  if (signing === 'refused') return 'signedAgain';
  return signing === 'waiting' ? 'signatures' : 'seal';
}

export const UNKNOWN: Standing = { text: 'none', isFiled: false };

/** They need no document. */
const LETTERS = ['5', '7'];
const LETTER: AccessoryContract = { isFormContract: '1', _isValidate: true };

type Found = (row: ContractRow) => AccessoryContract | undefined;

/** The contracts of a list, as they are or, in a task that is over, as they were then. */
async function contractsOf(place: UnitPlace, listId: string, rows: readonly ContractRow[]): Promise<Found> {
  const list = { props: place };
  const own = rows.filter(({ contractType = '' }) => COLLECTIONS[contractType]);
  const found = await Promise.all([
    documentsOf({ list, ...CONTRACT, condition: { contractListUniqueId: listId } }),
    ...own.map(async ({ contractType = '', contractId: id = '' }) => {
      const place = { serviceName: 'contract', collectionName: COLLECTIONS[contractType] ?? '' };
      return (await strict.getDocumentById({ ...place, id })) ?? [];
    }),
  ]);
  const byId = new Map(found.flat().map(({ uniqueId, content }) => [uniqueId, content?.formData as AccessoryContract]));
  return ({ contractId, contractType = '' }) => {
    if (LETTERS.includes(contractType)) return LETTER;
    const contract = byId.get(contractId);
    return contract && COLLECTIONS[contractType] ? { isFormContract: '1', ...contract, _isValidate: true } : contract;
  };
}

export interface Asked {
  place: UnitPlace;
  listId: string;
  deal: Deal;
}

/** One question of each kind for the whole list. */
export async function standingsOf(
  rows: readonly ContractRow[],
  { place, listId, deal }: Asked,
): Promise<ReadonlyMap<string, Standing>> {
  if (!rows.length) return new Map();
  const page = { props: place };
  const flowId = taskGuide().getProcInstId(page) ?? '';
  const files = filesIn(taskGuide().getProcDefId(page));
  const contractOf = await contractsOf(place, listId, rows);
  const written = rows.map((row) => textFor(row, contractOf(row), deal));
  const requests = written.flatMap((text) => (text ? { ...stepOf(place), ...text } : []));
  const asked = rows.map((row) => ({
    contractNum: row.contractCode,
    contractType: row.contractType,
    source: files.sealed(row, flowId).mark,
  }));
  const [made, uploaded, sealed, signings] = await Promise.all([
    requests.length ? strictRequest<Text[]>('/api/archive/app/standing', { method: 'POST', body: { requests } }) : [],
    getFilesOfEach(rows.map((row) => files.text(row, flowId))),
    getFilesOfEach(rows.map((row) => files.sealed(row, flowId))),
    strictData<({ state: Signing } | null)[]>('/api/contract/ElectronicSign/GetSignInfos', {
      method: 'POST',
      body: { contracts: asked },
    }),
  ]);
  const texts = made.values();
  return new Map(
    rows.map((row, at) => {
      const copies = sealed[at] ?? [];
      const standing: Standing = {
        contract: contractOf(row),
        written: written[at],
        text: written[at] ? (texts.next().value ?? 'none') : uploaded[at]?.length ? 'current' : 'none',
        signing: signings[at]?.state,
        isFiled: copies.length > 0,
      };
      return [row.id, standing];
    }),
  );
}
