/** The contracts of a deal stand in one list, each as a row of it and as a document of its own. */
import type { Guarantee } from '@/business/credit/records';
import { listIn } from '@/core/values';

export interface ContractRow {
  id: string;
  uniqueId?: string;
  /** The document of the contract. */
  contractId?: string;
  /** "1" guarantee, "2" mortgage, "3" pledge; the others stand in `signing/kinds.ts`. */
  contractType?: string;
  /** "1": written from its template, "0": uploaded. */
  isFormContract?: string;
  /** Given by the server when the list is handed in. */
  contractCode?: string;
  /** Whether it is to be signed, and whether a supplementary agreement changes it. */
  select?: unknown;
  selectSupp?: unknown;
  /** The list began with it: it can be left out, but not removed. */
  defaultList?: unknown;
  sortNum?: string;
  createdTime?: string | number;
  customerType?: string;
  trader?: string;
  traderDisplay?: string;
  traderEnDisplay?: string;
  guaranteeAmount?: number;
  /** How the firm seals another agreement: "0" on paper. */
  factorSignatureMethod?: string;
  /** The day on which the parties are to sign. */
  beforehandSignData?: string;
  /** In a renewal, the contract that this one follows. */
  renews?: string;
  /** The limit that it secures, where a list belongs to several. */
  limitId?: string;
  limitCode?: string;
  /** Of a revised agreement: the codes of the contracts that it changes. */
  revises?: string;
  /** What it follows from in an amendment; goes with that. */
  reason?: string;
  /** The process whose files are its own, where that isn't the one that shows it. */
  drawnUpIn?: string;
  /** What its text said when it was last handed to be signed, and how often that has changed since a copy was sealed. */
  says?: string;
  signings?: number;
  /** The renewal in which it was signed, by the id of its process. */
  renewedBy?: string;
}

/** The plan of a drawdown as its parties have signed it last. */
export interface SignedPlan {
  startDate: unknown;
  /** How often the agreement was signed anew: each time with the plan of that day. */
  signings: number;
  /** Signed changes that were there already. They don't count for a later one. */
  copies: readonly string[];
}

/** A limit as its contracts were drawn up for it. */
export interface Secured {
  amount: number;
  guarantees: readonly Guarantee[];
}

export interface ContractList {
  signedPlan?: SignedPlan;
  custId?: string;
  custName?: string;
  /** The limit that its contracts secure. */
  creditUniqueId?: string;
  limitCode?: string;
  secured?: Secured;
  /** In an amendment, the limits that its customer has drawn on. */
  securedLimits?: readonly string[];
  /** The drawdown to which they belong. */
  factorUniqueId?: string;
  contractList?: readonly ContractRow[];
}

export const LIST = { collectionName: 'contract_accessory_list', serviceName: 'contract' } as const;

declare module '@/core/documents' {
  interface Records {
    contract_accessory_list: ContractList;
  }
}

/** An agreement that changes a main contract. It has no code, and is uploaded as it was signed. */
export const REVISION = '0';

export const isRevision = ({ contractType }: Pick<ContractRow, 'contractType'>) => contractType === REVISION;

/** Ticks come as numbers and texts, too. */
export const isTicked = (value: unknown): boolean => ['1', 'true'].includes(String(value));

export const isChosen = ({ select }: ContractRow): boolean => isTicked(select);

export const rowsOf = (list: ContractList | undefined) => listIn<ContractRow>(list?.contractList);

export const chosenOf = (list: ContractList | undefined) => rowsOf(list).filter(isChosen);

declare module '@/engine/handed' {
  interface Handed {
    contractList:
      | 'wrapColumns'
      | 'page'
      | 'readonlyPage'
      | 'guaranteeContract'
      | 'mortgageContact'
      | 'pledgeContract'
      | '_hideParam';
    contractSign: 'wrapColumns' | 'page' | 'readonlyPage' | 'beforeOnClick';
    WorkoutContractSigning: 'wrapColumns' | 'page' | 'applyType';
  }
}
