/*
 * Example entries of the blacklist: one company typed in here and one that is a customer of the
 * story.
 */
import { companyOf } from '@backend/story/customers';
import { day, userId, written } from '@backend/story/records';

const entry = {
  nationality: 'CHN',
  blackStatus: 'in',
  newMethod: 'AddManually',
  isNew: '0',
  userOfAdd: userId('lina'),
};
/**
 * Name and credit code come from the story, so the entry keeps matching the customer if these
 * change there.
 */
const sanitation = companyOf('cust1011');

export const examples = [
  written('black1', {
    ...entry,
    custName: '苏州昌汇商贸有限公司',
    unifiedCreditCode: '91320506MA9B3C2D4T',
    reasons: '提供虚假贸易合同',
    identificationDate: day(-420),
  }),
  written('black11', {
    ...entry,
    custName: sanitation.name,
    unifiedCreditCode: sanitation.creditCode,
    reasons: '败诉后拒不履行付款义务',
    identificationDate: day(-560),
  }),
];
