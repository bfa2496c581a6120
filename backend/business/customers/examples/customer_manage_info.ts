/*
 * Gives each customer its legal representative, with an identity number if the story knows a
 * person of that name, and a finance head picked by the customer number.
 */
import { persons } from '@backend/story/customers';
import { childrenOf } from './parts/children';

const FINANCE_HEADS = ['田静', '邱波', '汪洁', '范宏', '魏薇', '姜涛', '潘悦', '邹敏', '金鑫', '秦岚', '史勇'];

export const examples = childrenOf('manager', 'manageInfo', ({ legalPerson, number }) => [
  {
    name: legalPerson,
    executCategory: ['00', '01'],
    idNum: persons.find(({ name }) => name === legalPerson)?.identity,
  },
  { name: FINANCE_HEADS[Number(number.slice(-2)) - 1], executCategory: ['05'] },
]);
