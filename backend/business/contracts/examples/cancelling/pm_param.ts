/*
 * Gives the states of a contract: '1' in force, '0' void.
 */
import { typesOf } from '@backend/exampleData/params';

export const examples = [
  typesOf('合同管理')('contractState', '合同状态', [
    ['1', '生效', 'In force'],
    ['0', '已作废', 'Void'],
  ]),
];
