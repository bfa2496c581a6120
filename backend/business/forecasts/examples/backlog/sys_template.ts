/** What is agreed and not paid out yet. */
import { at, EXPORT, type FieldRow, list, money, RESET, SEARCH, shown, template } from '@backend/exampleData/templates';

/**
 * The product is a select over productList because the rows carry codes such as '1100', not names.
 * The rating likewise names its own list, obligorRating.
 */
const BACKLOG: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['projectName', '项目名称', 'Project', 'InputWidget', at('projectName', 220)],
  ['productMix', '产品', 'Product', 'SelectParamWidget', { paramCode: 'productList', ...at('productMix', 160) }],
  money('backlogAmount', '未放款金额', 'Not paid out yet'),
  [
    'annualInterestRate',
    '年利率',
    'Rate a year',
    'InputWidget',
    { ...at('annualInterestRate', 100), align: 'right' } as FieldRow[4],
  ],
  ['textRating', '综合评级', 'Rating', 'SelectParamWidget', { paramCode: 'obligorRating', ...at('textRating', 110) }],
  shown('flowDate', '业务日期', 'Begun on', 110),
];

/**
 * The search fields must be names out of BACKLOG. The rows come from the stored query filed under
 * this collection and template name, project_basic_info.BacklogPipeline, so renaming either means
 * renaming the query too.
 */
export const examples = [
  template(
    'BacklogPipeline',
    ['待放款业务', 'Backlog'],
    'project_basic_info',
    list(BACKLOG, {
      search: ['custName', 'projectName', 'productMix'],
      searchButtons: [SEARCH, RESET, EXPORT],
      appHasTopButton: true,
    }),
    { serviceName: 'archive', category: 'credit' },
  ),
];
