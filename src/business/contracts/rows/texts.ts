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

type Writer = (contract: AccessoryContract, deal: Deal) => WrittenText;

const WRITERS: Readonly<Record<string, Writer>> = {
  1: (contract, { businessType }) => {
    const { customerType } = contract;
    return { customerType, templateSign: resolutionTemplate(modeOf(contract), { businessType, customerType }) };
  },
  2: ({ mortgageType = '' }) => ({ mortgageType, templateSign: MORTGAGES[mortgageType] }),
  3: ({ pledgeType }) => ({ pledgeType, templateSign: 'pledgeOfReceiveable' }),
};

/** How all of them are made: the newest figures in a file that nobody changes. */
const MADE: WrittenText = {
  complete: 'false',
  save: 'false',
  readonlySave: 'true',
  isList: true,
  isPDF: true,
  autoReValue: 'true',
};

/** Nothing for a text that is uploaded, or that nobody has begun. */
export function textFor(
  { contractId, contractType = '' }: Pick<ContractRow, 'contractId' | 'contractType'>,
  contract: AccessoryContract | undefined,
  deal: Deal,
): WrittenText | undefined {
  const write = WRITERS[contractType];
  return contract?.isFormContract === '1' && write
    ? { ...MADE, ...write(contract, deal), uniqueId: contractId }
    : undefined;
}
