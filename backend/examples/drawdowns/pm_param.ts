/*
 * Adds a parameter type for roles that may not see credit reports.
 */
import { typesOf } from '../../exampleParams';

export const examples = [
  typesOf('授信管理')('noCreditReport', '不可查看授信报告的角色', [['0', 'custAccount', 'custAccount']]),
];
