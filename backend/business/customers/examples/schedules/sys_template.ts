/** What is agreed with a customer for the coming months. */
import { apart, type FieldRow, form, innerList, list, template } from '@backend/exampleData/templates';

const customer = { serviceName: 'customer' };
/**
 * Shared by the form and both lists, so the title of a schedule keeps one field name and one
 * length limit in all of them.
 */
const name: FieldRow = [
  'scheduleName',
  '日程名称',
  'Schedule',
  'InputWidget',
  { must: true, isDefaultSearchLabel: true, maxLength: 60 },
];
/**
 * A function because its uses differ: the form adds defaultValue 'currentUser', the lists add
 * nothing. Options are spread last and so win over the width of 130.
 */
const manager = (options = {}): FieldRow => [
  'manager',
  '联系经理',
  'Contact',
  'RbacUserSelectWidget',
  { displayFun: 'getUserNameByUserId', width: 130, ...apart, ...options },
];
/**
 * Neither end of the period is marked must, unlike the date of an inner item.
 */
const dates: readonly FieldRow[] = [
  ['validFrom', '开始日期', 'From', 'DateWidget', { width: 130, ...apart }],
  ['validTo', '结束日期', 'Until', 'DateWidget', { width: 130, ...apart }],
];

/**
 * Choosing a customer fills custId with the uniqueId of its record, not with the customer number
 * that the record holds in formData.custId. The rules of customer_schedule_info and the
 * partyRelation find the customer by this field, so another mapping would detach schedules from
 * their customer.
 */
const SCHEDULE: FieldRow[] = [
  [
    'custName',
    '客户名称',
    'Customer',
    'SelectSchemaWidget',
    {
      must: true,
      serviceName: 'customer',
      onlyRelease: true,
      code: 'custBasicInfo',
      mapValues: {
        custId: 'uniqueId',
        custName: 'content.formData.custName',
        custEnglishName: 'content.formData.custEnglishName',
      },
      // Where it is opened for a customer, that one stays.
      disabled: '$:context.refData.custBasicInfo || context.auditFormData',
    },
  ],
  name,
  manager({ defaultValue: 'currentUser' }),
  ...dates,
  innerList('items', '事项', 'What happens when', [
    ['date', '日期', 'On', 'DateWidget', { must: true, width: 130, ...apart }],
    ['matter', '事项', 'What', 'InputWidget', { must: true, maxLength: 100 }],
    ['place', '地点', 'Where', 'InputWidget', { maxLength: 100, width: 220, ...apart }],
  ]),
  ['remarks', '备注', 'Remarks', 'TextAreaWidget', { colspan: 12, maxLength: 500 }],
];

/**
 * All three work on customer_schedule_info. The debtor's list leaves out the customer, both as a
 * column and in the search, and has no button to add.
 */
export const examples = [
  template('scheduleList', ['客户日程', 'Schedule'], 'customer_schedule_info', form(SCHEDULE), customer),
  template(
    'scheduleManagement',
    ['日程管理', 'Schedules'],
    'customer_schedule_info',
    list([name, ['custName', '客户名称', 'Customer', 'InputWidget', { width: 300, ...apart }], ...dates, manager()], {
      search: ['scheduleName', 'custName', 'manager'],
      appHasTopButton: true,
      buttons: [{ btnName: '新增', enName: 'Add', type: 'primary', onClick: 'addSchedule' }],
    }),
    customer,
  ),
  template(
    'scheduleManagementDebtor',
    '日程管理',
    'customer_schedule_info',
    list([name, ...dates, manager()], { search: ['scheduleName'] }),
    customer,
  ),
];
