/** What is signed: how its paper is called and coded, by the type of the contract. */

export interface DocumentKind {
  /** Stands on the label; the English one follows from the dictionary. */
  name: readonly [chinese: string, english: string];
  fileCode: string;
  /** It belongs to a drawdown, bears no contract code, and is sealed on paper. */
  isWithoutCode?: true;
}

export const KINDS: Readonly<Record<string, DocumentKind>> = {
  1: { name: ['担保书', 'Guarantee'], fileCode: 'T1-1-1' },
  2: { name: ['抵押合同', 'Mortgage'], fileCode: 'T1-1-3' },
  3: { name: ['质押协议', 'Pledge'], fileCode: 'T1-1-2' },
  4: { name: ['商业保理主协议', 'Factoring master agreement'], fileCode: 'T1-2-9' },
  5: { name: ['担保人通知书', 'Notice to the guarantor'], fileCode: 'T1-1-10', isWithoutCode: true },
  6: { name: ['单个保理协议', 'Single factoring agreement'], fileCode: 'T1-1-11' },
  7: { name: ['付款流程确认函', 'Letter on the payment process'], fileCode: 'T1-1-12', isWithoutCode: true },
  8: { name: ['其他协议', 'Other agreement'], fileCode: 'T1-1-4' },
  9: { name: ['分期还款计划表', 'Instalment schedule'], fileCode: 'T1-1-15' },
};

/** Where contracts are kept, by their type; all others are accessory contracts. */
export const COLLECTIONS: Readonly<Record<string, string>> = {
  4: 'contract_factor_main_info',
  6: 'contract_main_info',
  9: 'contract_instalment_info',
};

/** The changed repayment plan of a single factoring agreement. */
export const CHANGED_PLAN: DocumentKind = {
  name: ['还款计划变更表', 'Changed repayment plan'],
  fileCode: 'T1-1-14',
};
