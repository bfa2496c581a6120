/*
 * Writes one record for each repayment template, with a year of 360 days.
 */
import { written } from '@backend/story/records';

const TEMPLATES = [
  ['algtemplate1', '银行贷款（按还本计划）', '02', '本金按约定日期归还，利息按实际天数计收。'],
  ['algtemplate2', '集团借款（到期一次还本）', '01', '本息到期一次归还。'],
] as const;

export const examples = TEMPLATES.map(([id, templateName, algTemplate, remark]) =>
  written(id, { templateName, algTemplate, yearCountDays: 360, remark }, { by: 'wangqiang', on: -420 }),
);
