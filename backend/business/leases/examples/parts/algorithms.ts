/** How rents are usually reckoned: templates that quotations begin with. */
import { apart, type FieldRow, form, list, SAVE, template } from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';

/**
 * What a caller passes in more is spread last, so it wins over the width and over anything that
 * apart sets.
 */
const param = (paramCode: string, more?: object) => ({ paramCode, width: 140, ...apart, ...more });

/**
 * The same rows serve the form and the list, so a field that is added here turns up in both.
 * Months of grace are whole numbers from 0.
 */
const ALGORITHM: FieldRow[] = [
  [
    'templateName',
    '模板名称',
    'Name',
    'InputWidget',
    { must: true, isDefaultSearchLabel: true, maxLength: 50, ...apart },
  ],
  ['algTemplate', '租金计算方式', 'Rents by', 'SelectParamWidget', param('algTemplate', { must: true })],
  ['rentalFrequency', '租金收取频次', 'Frequency', 'SelectParamWidget', param('rentalFrequency', { must: true })],
  ['payTag', '租金支付方式', 'Paid', 'SelectParamWidget', param('payTag', { defaultValue: '0' })],
  [
    'chargeInterestType',
    '计息方式',
    'Interest by',
    'SelectParamWidget',
    param('chargeInterestType', { defaultValue: '1' }),
  ],
  [
    'gracePeriod',
    '宽限期（月）',
    'Months of grace',
    'InputNumberWidget',
    { precision: 0, rules: [{ min: 0 }], width: 110, ...apart },
  ],
  ['remark', '备注', 'Note', 'TextAreaWidget', { colspan: 12, maxLength: 500, ...apart }],
];

/**
 * Gives two templates over one collection: the form under the code itself and the list under the
 * code with Query added, such as algTemplateConfig and algTemplateConfigQuery. What the form saves
 * is therefore what the list shows.
 */
const managed = (code: string, title: Title, collectionName: string, serviceName: string) => [
  template(code, title, collectionName, form(ALGORITHM, [SAVE]), { serviceName, category: 'credit' }),
  template(`${code}Query`, title, collectionName, list(ALGORITHM, { search: ['templateName', 'algTemplate'] }), {
    serviceName,
    category: 'credit',
  }),
];

/**
 * Each call returns a pair, hence the spreading. The two pairs share their fields but differ in
 * collection and service.
 */
export const algorithmTemplates = [
  ...managed('algTemplateConfig', ['算法模板', 'Rent templates'], 'alg_template_config', 'rent'),
  ...managed(
    'manufacturerAlgTemplateConfig',
    ['厂商算法模板', "Manufacturers' rent templates"],
    'manufacturer_alg_template_config',
    'contract',
  ),
];
