/** The contracts that secure a limit. */

export interface AccessoryContract {
  contractListUniqueId?: string;
  mainContractUniqueId?: string;
  /** Its row in that list. */
  listId?: string;
  /** The renewal in which it is drawn up, by the id of its process. */
  renewalStatus?: string;
  /** "1" guarantee, "2" mortgage, "3" pledge. */
  contractType?: string;
  /** "BP" is a company. */
  customerType?: string;
  /** "1": written from a template, "0": uploaded. */
  isFormContract?: string;
  accessoryCode?: string;
  limitId?: string;
  custId?: string;
  /** With whom it is made. */
  trader?: string;
  traderDisplay?: string;
  traderList?: readonly { trader?: string; traderDisplay?: string }[];
  state?: string;
  /** Whom it binds. */
  guaraitorId?: readonly string[];
  guaranteeAmount?: number;
  /** The price, where it is a purchase. */
  accessoryContractCount?: number;
  /** The name of the thing in the limit for which the contract was begun. */
  guaranteedAssets?: string;
  mortgageType?: string;
  pledgeType?: string;
  enterpriseGuaranteeList?: readonly { guarantorId?: string; guarantorName?: string; modeOfResolution?: string }[];
  /** In all contracts of a limit the same. */
  signContractAddress?: string;
  /** Which text an agreement has. */
  ContractTemplate?: string;
  /** Filled in and saved with all that it needs. */
  _isValidate?: boolean;
}

export const CONTRACT = { collectionName: 'contract_accessory_info', serviceName: 'contract' } as const;

declare module '@/core/documents' {
  interface Records {
    contract_accessory_info: AccessoryContract;
  }
}

export const modeOf = ({ enterpriseGuaranteeList = [] }: AccessoryContract) =>
  enterpriseGuaranteeList[0]?.modeOfResolution ?? '';
