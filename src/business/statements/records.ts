/** What a customer has to pay on a day. Its id names customer, day and contracts; the amounts follow from what is owed. */
export interface Advice {
  id: string;
  uniqueId: string;
  rowKey: string;
  custId: string;
  custCode: string;
  custName: string;
  role: string;
  planCollectDate: string;
  shoouldCollectAmount: number;
  contractCodeList: string[];
  contractState: string;
}

declare module '@/engine/handed' {
  interface Handed {
    statementOfAccountList: '_page';
  }
}
