/** Standard prices, and what single customers and limits got. */
import { roundTo } from '@/core/money';

/** What a yearly rate comes to with monthly payments. */
export const effective = (rate: number): number => roundTo(((1 + rate / 1200) ** 12 - 1) * 100);

interface Label {
  id: string;
  name: string;
  segment: string;
  /** Fields that only labels in health care have. */
  more?: { businessAttribute: string; hospitalCategory?: string };
  rate: number;
  returnOnEquity: number;
}

const HEALTH_CARE = '1';
const TRANSPORT = '4';

export const labels: readonly Label[] = [
  {
    id: 'pricelabel1',
    name: '公立医院标准价',
    segment: HEALTH_CARE,
    more: { businessAttribute: '0', hospitalCategory: '0' },
    rate: 5.8,
    returnOnEquity: 12,
  },
  {
    id: 'pricelabel2',
    name: '民营医院标准价',
    segment: HEALTH_CARE,
    more: { businessAttribute: '0', hospitalCategory: '1' },
    rate: 6.4,
    returnOnEquity: 14,
  },
  {
    id: 'pricelabel3',
    name: '医疗经销标准价',
    segment: HEALTH_CARE,
    more: { businessAttribute: '1' },
    rate: 7.2,
    returnOnEquity: 15,
  },
  { id: 'pricelabel4', name: '交通运输标准价', segment: TRANSPORT, rate: 7.2, returnOnEquity: 16 },
];

interface Special {
  id: string;
  limit: string;
  rate: number;
  returnOnEquity: number;
  reason: string;
  asked: number;
  /** Days before today; without it the chief executive has still to decide. */
  approved?: number;
}

/** Below the label of their customer. */
export const specialPrices: readonly Special[] = [
  {
    id: 'specialPrice4',
    limit: 'limit4',
    rate: 6.6,
    returnOnEquity: 11,
    reason: '首次合作，且应收账款付款人信用良好，申请按 6.6% 报价。',
    asked: 26,
    approved: 20,
  },
  {
    id: 'specialPrice3b',
    limit: 'limit3b',
    rate: 6.9,
    returnOnEquity: 12.75,
    reason: '客户有同业报价 6.9%，续做无追索保理需要同等价格。',
    asked: 5,
  },
];

/** The label of 1003 for factoring that goes on, and what it had before. */
export const assignedLabels = [
  { id: 'assignedlabel3b', customer: 'cust1003', label: undefined, name: '医疗经销标准价（旧）', rate: 7.5, on: 540 },
  { id: 'assignedlabel3', customer: 'cust1003', label: 'pricelabel3', name: '医疗经销标准价', rate: 7.2, on: 180 },
] as const;
