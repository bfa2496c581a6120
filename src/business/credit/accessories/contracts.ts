/** The contracts that secure a limit, and the templates from which they are written. */
import { resolutionTemplate } from '../resolutions';

/** "1" guarantee, "2" mortgage, "3" pledge. */
type Kind = '1' | '2' | '3';

export interface AccessoryContract {
  contractListUniqueId?: string;
  contractType?: string;
  /** "BP" is a company. */
  customerType?: string;
  /** "1": written from a template, "0": uploaded. */
  isFormContract?: string;
  accessoryCode?: string;
  custId?: string;
  traderDisplay?: string;
  mortgageType?: string;
  pledgeType?: string;
  enterpriseGuaranteeList?: readonly { guarantorId?: string; guarantorName?: string; modeOfResolution?: string }[];
}

export const CONTRACT = { collectionName: 'contract_accessory_info', serviceName: 'contract' } as const;

declare module '@/core/documents' {
  interface Records {
    contract_accessory_info: AccessoryContract;
  }
}

const MORTGAGES: Readonly<Record<string, string>> = {
  0: 'mortgagorHouse',
  1: 'mortgagorDevice',
  2: 'mortgagorVehicle',
  3: 'mortgagorDevice',
};

export const modeOf = ({ enterpriseGuaranteeList = [] }: AccessoryContract) =>
  enterpriseGuaranteeList[0]?.modeOfResolution ?? '';

interface Written {
  templateSign?: string;
  customerType?: string;
  mortgageType?: string;
  pledgeType?: string;
}

const WRITTEN: Readonly<Record<Kind, (contract: AccessoryContract, businessType: unknown) => Written>> = {
  1: (contract, businessType) => {
    const { customerType } = contract;
    return { customerType, templateSign: resolutionTemplate(modeOf(contract), { businessType, customerType }) };
  },
  2: ({ mortgageType = '' }) => ({ mortgageType, templateSign: MORTGAGES[mortgageType] }),
  3: ({ pledgeType }) => ({ pledgeType, templateSign: 'pledgeOfReceiveable' }),
};

/** From which template a contract is written, and what the request for it says; nothing for one that was uploaded. */
export function writtenFrom(contract: AccessoryContract, businessType: unknown): Written | undefined {
  const { isFormContract, contractType = '' } = contract;
  return isFormContract === '1' && contractType in WRITTEN
    ? WRITTEN[contractType as Kind](contract, businessType)
    : undefined;
}

/** A mortgage is written for the kind of thing that is mortgaged. */
export function isWithoutText(contract: AccessoryContract, businessType: unknown): boolean {
  const written = writtenFrom(contract, businessType);
  return Boolean(written && !written.templateSign);
}
