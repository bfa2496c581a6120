/** Templates of financial reports. */
import { type FieldRow, form, template } from '../../exampleTemplates';

const customer = { serviceName: 'customer' };
/**
 * Values and labels pair up by position: '1' shows 是 and '0' shows 否.
 */
const YES_OR_NO = { enum: ['1', '0'], enumNames: ['是', '否'] };

/**
 * The radio rows keep an empty options object, so that YES_OR_NO lands in the sixth place of the
 * row.
 */
const SHEET: FieldRow[] = [
  ['name', '名称', 'Name', 'InputWidget', { must: true }],
  ['analysis', '分析表', 'Analysis sheet', 'RadioWidget', {}, YES_OR_NO],
  ['needUnit', '导出时注明单位', 'Says its unit when exported', 'RadioWidget', {}, YES_OR_NO],
];

export const examples = [
  template('FinancialReportTemplate', ['报表页', 'Report sheet'], 'financialReportTemplate', form(SHEET, []), customer),
];
