/** From which template the text of a contract is written, and what the request for it says. */
import { resolutionTemplate } from '@/business/credit';
import type { TemplateRequest } from '@/files/office/request';
import { type AccessoryContract, modeOf } from '../accessories/contracts';
import type { ContractRow } from './records';

/** What the process says of the deal. */
export interface Deal {
  businessType?: unknown;
  factorUniqueId?: unknown;
}

/** Without a `templateSign` it isn't said yet which text the contract needs. */
export type WrittenText = Partial<TemplateRequest>;

const MORTGAGES: Readonly<Record<string, string>> = {
  0: 'mortgagorHouse',
  1: 'mortgagorDevice',
  2: 'mortgagorVehicle',
  3: 'mortgagorDevice',
};

const MASTERS: Readonly<Record<string, string>> = {
  '08': 'MFAThirdPartyCN20210303nonrecours',
  '09': 'MFAThirdPartyAppendix1',
  10: 'MFAThirdPartyCNrecourse',
};
const SINGLES: Readonly<Record<string, string>> = {
  11: 'IFAThirdPartyCNnonrecourse',
  12: 'IFAThirdPartyCNrecourse',
  '01': 'IFASICNV1',
  '02': 'IFASICNV2',
  '03': 'DXIFAEquipment',
  '04': 'DXIFAReagentV1',
  '05': 'DXIFAReagentV2',
  '06': 'IFAJoxCN',
  '07': 'INDLAFOSIIFA',
  14: 'IFADIOMISCNV2',
};
const USUAL = 'MFAThirdPartyCN20210303nonrecours';

type Writer = (contract: AccessoryContract, deal: Deal) => WrittenText;

/** Letters say what the drawdown does. */
const letter =
  (templateSign: string): Writer =>
  (_, { factorUniqueId }) => ({ templateSign, uniqueId: String(factorUniqueId), isDrawdown: 'true' });

const WRITERS: Readonly<Record<string, Writer>> = {
  1: (contract, { businessType }) => {
    const { customerType } = contract;
    return { customerType, templateSign: resolutionTemplate(modeOf(contract), { businessType, customerType }) };
  },
  2: ({ mortgageType = '' }) => ({ mortgageType, templateSign: MORTGAGES[mortgageType] }),
  3: ({ pledgeType }) => ({ pledgeType, templateSign: 'pledgeOfReceiveable' }),
  4: ({ ContractTemplate = '' }) => ({ templateSign: MASTERS[ContractTemplate] ?? USUAL }),
  5: letter(MASTERS['09'] ?? USUAL),
  6: ({ ContractTemplate = '' }) => ({ templateSign: SINGLES[ContractTemplate] ?? USUAL }),
  7: letter('ForfeitingPaymentProcess'),
  9: () => ({ templateSign: 'gradationDeliverSchedule' }),
};

/** Other agreements have no template: their text is uploaded. */
export const hasTemplate = (contractType = ''): boolean => contractType in WRITERS;

/** How all of them are made: the newest figures in a file that nobody changes. */
const MADE: WrittenText = {
  complete: 'false',
  save: 'false',
  readonlySave: 'true',
  isList: true,
  isPDF: true,
  autoReValue: 'true',
};

/** Agreements and letters of a drawdown, which says what they need. */
export const OF_DRAWDOWN = ['4', '5', '6', '7'];

/** Nothing for a text that is uploaded, or that nobody has begun. */
export function textFor(
  { id, contractId, contractType = '' }: Pick<ContractRow, 'contractId' | 'contractType'> & { id?: string },
  contract: AccessoryContract | undefined,
  deal: Deal,
): WrittenText | undefined {
  const write = WRITERS[contractType];
  return contract?.isFormContract === '1' && write
    ? {
        ...MADE,
        uniqueId: contractId,
        ...(OF_DRAWDOWN.includes(contractType) && { listId: id }),
        ...write(contract, deal),
      }
    : undefined;
}
