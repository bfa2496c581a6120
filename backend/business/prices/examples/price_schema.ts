/*
 * Two repayment structures that differ in name, mark, way of reckoning and longest term (60 and 36
 * months), and share all other fields.
 */
import { written } from '@backend/story/records';

const structure = (schemaName: string, schemaMark: string, algTemplate: string, maxPeriod: number) => ({
  schemaName,
  schemaMark,
  businessType: '0',
  segment: 'medical',
  businessUnit: '1',
  algTemplate,
  minPeriod: 1,
  maxPeriod,
  state: '1',
});

export const examples = [
  written('structure1', structure('季度等额租金', '0', '1', 60), { by: 'tangli', on: -120 }),
  written('structure2', structure('按月等额本金', '1', '2', 36), { by: 'tangli', on: -90 }),
];
