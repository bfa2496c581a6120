/** Rates and structures by which deals are priced: one for each day, term or name. */
import { type FieldRow, form, innerList } from '@backend/exampleData/templates';

const DAY: FieldRow = ['effectiveDate', '生效日期', 'In force from', 'DateWidget', { must: true }];
const PERCENT = { precision: 4, must: true };
const IN_FORCE: FieldRow = [
  'state',
  '有效',
  'In force',
  'RadioParamWidget',
  { paramCode: 'exampleYesNo', defaultValue: '1' },
];

/** A rate for each term, which are stored as records of their own. */
export const fundCostsSchema = {
  ...form([
    DAY,
    IN_FORCE,
    innerList('listArry', '资金成本率', 'Fund cost rates', [
      ['term', '期限', 'Term', 'SelectParamWidget', { paramCode: 'limitYear', must: true }],
      ['multipleFundCostRate', '成本率%', 'Rate in %', 'InputNumberWidget', PERCENT],
    ]),
  ]),
  beforeSave: [{ function: 'multipleFundCreateDocuments' }],
};

const MARGINS = { serviceName: 'rent', collectionName: 'price_reference_data' };

export const marginSchema = {
  ...form([DAY, ['referenceData', '最低利差%', 'Lowest margin in %', 'InputNumberWidget', PERCENT], IN_FORCE]),
  beforeSave: [{ function: 'checkTimes', params: MARGINS }],
};

export const structureSchema = {
  ...form([
    ['schemaName', '还款结构名称', 'Name', 'InputWidget', { must: true, placeholder: '季度等额租金' }],
    ['businessType', '业务分类', 'Business category', 'SelectParamWidget', { paramCode: 'leaseType', must: true }],
    ['segment', '业务领域', 'Business field', 'SelectParamWidget', { paramCode: 'businessAreas', must: true }],
    ['schemaMark', '结构标识', 'Mark', 'SelectParamWidget', { paramCode: 'exampleSchemaMark' }],
    ['businessUnit', '适用客户领域', 'For customers in', 'SelectParamWidget', { paramCode: 'businessUnit' }],
    ['algTemplate', '租金计算方式', 'Rents by', 'SelectParamWidget', { paramCode: 'algTemplate' }],
    IN_FORCE,
  ]),
  beforeSave: [{ function: 'pricingSchemaVerification' }, { function: 'pricingSchemaVerificationPlus' }],
};
