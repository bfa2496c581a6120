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
