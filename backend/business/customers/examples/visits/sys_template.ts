/** Visits to customers and prospects. */
import { apart, type FieldRow, list, sublist, template, wide } from '@backend/exampleData/templates';
import { advanceOpinions, contactjob, sell, VISITED_TODAY, visitDate, visitMethod, visitor } from './parts/columns';

const customer = { serviceName: 'customer' };

/**
 * Heads the three lists, which run across customers. The sublists do without it; visitRecordInfo,
 * for one, hangs below a single customer in partyRelation.
 */
const custName: FieldRow = ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }];

/**
 * Shared by the visits to customers and to prospects. A field added here reaches both collections,
 * which keeps their records alike when those of a prospect go over to its customer. The options
 * prepare a new entry: today as the date, '1' as the way and the current user as the visitor.
 */
const VISIT: FieldRow[] = [
  visitDate(VISITED_TODAY),
  visitMethod({ must: true, defaultValue: '1' }),
  visitor,
  contactjob,
  ['visitContent', '拜访内容', 'What was said', 'TextAreaWidget', { must: true, ...wide, width: 400, ...apart }],
  advanceOpinions(),
  ['nextVisitDate', '下次拜访日期', 'Next visit', 'DateWidget', { width: 130, ...apart }],
  sell({ defaultValue: 'currentUser' }),
];

/**
 * The field of VISIT again as a column for reading: 360 wide instead of 400 and without must.
 */
const content: FieldRow = ['visitContent', '拜访内容', 'What was said', 'InputWidget', { width: 360, ...apart }];

/**
 * The lists call the column functions without options, so the defaults and must of a new entry
 * don't get into them. Three templates share customer_visitRecord_info, whereas CustVisitQuery
 * lists the companies themselves.
 */
export const examples = [
  template('visitRecordInfo', ['拜访记录', 'Visits'], 'customer_visitRecord_info', sublist(VISIT), customer),
  template('businessCustVisitRecord', '拜访记录', 'customer_businessVisit_info', sublist(VISIT), customer),
  template(
    'custVisitRecordInfo',
    ['客户拜访记录', 'All visits'],
    'customer_visitRecord_info',
    list([custName, visitDate(), visitMethod(), visitor, contactjob, content, sell()], {
      search: ['custName', 'visitDate', 'visitMethod', 'sell'],
    }),
    customer,
  ),
  template(
    'visitRecordList',
    ['拜访跟进', 'After the visits'],
    'customer_visitRecord_info',
    list(
      [
        custName,
        visitDate(),
        advanceOpinions(),
        ['nextVisitDate', '下次拜访日期', 'Next visit', 'DateWidget', { width: 130, ...apart }],
        content,
        sell(),
      ],
      { search: ['custName', 'advanceOpinions', 'nextVisitDate', 'sell'] },
    ),
    customer,
  ),
  template(
    'CustVisitQuery',
    '拜访记录',
    'customer_basic_info',
    list(
      [
        custName,
        ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 130 }],
        ['officeAdd', '办公地址', 'Office address', 'InputWidget', { width: 320, ...apart }],
        [
          'primaryMG',
          '主管户经理',
          'Relationship manager',
          'RbacUserSelectWidget',
          { displayFun: 'getUserNameByUserId', width: 130, ...apart },
        ],
      ],
      { search: ['custName', 'custId', 'primaryMG'], appHasTopButton: true },
    ),
    customer,
  ),
];
