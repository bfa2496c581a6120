/** Terms with which the firm wins the customers of a supplier, a region or a trade. */
export interface Discount {
  id: string;
  code: string;
  name: string;
  english: string;
  /** Days from today. */
  from: number;
  until: number;
  /** What is taken off: "1" percentage points of the rate, "2" percent of the fee. */
  mode: '1' | '2';
  value: number;
  /** Who satisfies it, and who holds it since which day. */
  meantFor: string[];
  held?: { by: string; on: number };
}

export const discounts: readonly Discount[] = [
  {
    id: 'discountlabel1',
    code: 'ZK0001',
    name: '拓研医疗的债务人',
    english: 'Debtors of Tuoyan Medical',
    from: -90,
    until: 275,
    mode: '1',
    value: 0.2,
    meantFor: ['cust1003', 'cust1004', 'cust1005'],
    held: { by: 'cust1004', on: -44 },
  },
  {
    id: 'discountlabel2',
    code: 'ZK0002',
    name: '苏州经销商',
    english: 'Distributors in Suzhou',
    from: -60,
    until: 305,
    mode: '2',
    value: 50,
    meantFor: ['cust1003'],
    held: { by: 'cust1003', on: -58 },
  },
  {
    id: 'discountlabel3',
    code: 'ZK0003',
    name: '冷链物流',
    english: 'Cold chain',
    from: -400,
    until: -35,
    mode: '1',
    value: 0.3,
    meantFor: ['cust1005'],
  },
];

export const labelOf = (custId: string): Discount | undefined => discounts.find(({ held }) => held?.by === custId);
