/*
 * Writes one record per bank branch, with ids numbered from bankcode1 in list order.
 */
import { written } from '@backend/story/records';

const CODES = [
  ['澄江商业银行总行营业部', '313302099014', '无锡'],
  ['澄江商业银行南京分行', '313301099022', '南京'],
  ['澄江商业银行上海分行', '313290099039', '上海'],
] as const;

export const examples = CODES.map(([bankName, unionCode, city], at) =>
  written(`bankcode${at + 1}`, { bankName, unionCode, city }, { by: 'wangqiang', on: -420 }),
);
