/*
 * Builds two released suites of statement templates. One holds the commercial sheets and has its
 * balance equations checked, the other takes its panes from reasonPanes and checks nothing.
 */
import { text } from '@backend/server/texts';
import { released } from '@backend/story/records';
import { reasonPanes, statementPanes } from '@backend/story/statements';

/** What a release of a customer's statements checks. */
const CHECKS = [
  {
    sheet: 1,
    equation: 'B53=B93',
    message: "资产总计与负债和所有者权益总计相差${'1'!B53-'1'!B93}，请检查！",
  },
  { sheet: 1, equation: 'C53=C93', message: "年初资产总计与负债和所有者权益总计相差${'1'!C53-'1'!C93}，请检查！" },
];

/**
 * The schemaUniqueCode must stay the key of the form template in sys_template.ts.
 */
const template = { schemaUniqueCode: 'FinancialReportTemplateSuite', by: 'lina' };

export const examples = [
  released(
    'reportSuite1',
    { name: text(['非医院财务报表', 'Commercial statements']), displayName: '非医院财务报表', checks: CHECKS },
    { ...template, on: -900, content: { panes: statementPanes() } },
  ),
  released(
    'reportSuite0',
    { name: text(['无财报', 'No statements']), displayName: '无财报', checks: [] },
    { ...template, on: -900, content: { panes: reasonPanes() } },
  ),
];
