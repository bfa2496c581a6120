/** Who looks after customers: changes, their histories, and who works for whom. */
import {
  apart,
  EXPORT,
  type FieldRow,
  form,
  innerList,
  list,
  RESET,
  SAVE,
  SEARCH,
  template,
} from '@backend/exampleData/templates';

const wide = { colspan: 12 };
/**
 * These columns hold user or group ids. displayFun gives the name of the function that turns them
 * into readable names, and each column adds its own width.
 */
const names = { displayFun: 'getUserNamesByUsersId', ...apart };
const department = { displayFun: 'getGroupNameByGroupId', ...apart };

/**
 * Used where a row has the number under custCode. The list of current customers reads custId
 * instead, under the same label.
 */
const NUMBER: FieldRow = ['custCode', '客户编号', 'Customer no.', 'InputWidget', { width: 110 }];
const NAME: FieldRow = ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }];
const ROLES: FieldRow = [
  'custRole',
  '客户角色',
  'Roles',
  'SelectParamWidget',
  { paramCode: 'custRole', width: 160, ...apart },
];

/**
 * The customers being handed over, shown in the manager, developer and batch forms. They can't be
 * edited or removed there, because the list is disabled and has no column for operations. before
 * is an array, as a customer can have several people in operations.
 */
const CUSTOMERS = innerList(
  'customers',
  '客户',
  'Customers',
  [
    NUMBER,
    NAME,
    ROLES,
    ['before', '现负责人', 'Looked after by', 'DisplayWidget', { ...names, width: 160 }, { type: 'array' }],
    ['departmentBefore', '现主办部门', 'Department', 'DisplayWidget', { ...department, width: 160 }],
  ],
  { disabled: true },
  { hideOperationColumn: true },
);

/**
 * The date and the approver are shown but locked, so the reason is the only one of these that the
 * user types.
 */
const ABOUT: FieldRow[] = [
  ['changeDate', '变更日期', 'On', 'DateWidget', { disabled: true }],
  ['changeApprover', '变更审批人', 'Approved by', 'RbacUserSelectWidget', { disabled: true }],
  ['remarks', '变更原因', 'Reason', 'TextAreaWidget', wide],
];

/**
 * The two titles are spread into the Chinese and English label cells, so the tuple must have
 * exactly two. The roles are passed to the user picker as its condition.
 */
const to = (title: readonly [string, string], roleCodes: string[]): FieldRow => [
  'ownerNew',
  ...title,
  'RbacUserSelectWidget',
  { must: true, condition: { roleCodes } },
];
/**
 * Has the same field name as the single picker but holds an array, so whatever handles ownerNew
 * must accept one user id as well as a list of them.
 */
const OPS: FieldRow = [
  'ownerNew',
  '新运营经理',
  'New operations',
  'RbacMultiUserSelectWidget',
  { must: true, condition: { roleCodes: ['OP', 'OPTL'] } },
  { type: 'array' },
];

/**
 * Only the labels differ from SAVE; whatever else SAVE defines is kept.
 */
const CONFIRM = { ...SAVE, btnName: '确认变更', enName: 'Hand over' };
/**
 * Every hand-over form ends with the same date, approver and reason, and has one button.
 */
const change = (rows: readonly FieldRow[]) => form([...rows, ...ABOUT], [CONFIRM]);

const NOW: FieldRow[] = [
  ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 110 }],
  NAME,
  ROLES,
  ['shareMG', '运营经理', 'Operations', 'DisplayWidget', { ...names, width: 200 }, { type: 'array' }],
];
/**
 * The full log for managers. The log for operations is cut from it, so a column added here shows
 * up in both unless it is excluded below.
 */
const HISTORY: FieldRow[] = [
  NUMBER,
  NAME,
  ['changeType', '变更类型', 'Change of', 'SelectParamWidget', { paramCode: 'ownerType', width: 150, ...apart }],
  ['ownerOld', '原负责人', 'Before', 'DisplayWidget', { ...names, width: 130 }],
  ['ownerNew', '新负责人', 'Afterwards', 'DisplayWidget', { ...names, width: 130 }],
  ['deptOld', '原主办部门', 'Department before', 'DisplayWidget', { ...department, width: 150 }],
  ['deptNew', '新主办部门', 'New department', 'DisplayWidget', { ...department, width: 150 }],
  ['changeDate', '变更日期', 'On', 'DateWidget', { width: 110, ...apart }],
  [
    'changeApprover',
    '审批人',
    'Approved by',
    'DisplayWidget',
    { displayFun: 'getUserNameByUserId', width: 100, ...apart },
  ],
  ['remarks', '变更原因', 'Reason', 'InputWidget', { width: 200, ...apart }],
];
/**
 * Compares the first cell of each row, the field name. It drops three of the ten columns, since
 * this log has a single type of change and shows no departments.
 */
const OP_HISTORY = HISTORY.filter(([name]) => !['changeType', 'deptOld', 'deptNew'].includes(name));

/** Cells of these lists are typed into. */
const user = (name: string, chinese: string, english: string, roleCodes: string[]): FieldRow => [
  name,
  chinese,
  english,
  'RbacUserSelectWidget',
  { editableInList: true, condition: { roleCodes }, ...apart },
];
/**
 * Stands in all three mapping lists: each row says who works for this manager.
 */
const SALES = user('primaryMG', '主管户经理', 'Relationship manager', ['Sales', 'BD']);
/**
 * Both lists for operations show this choice; the one for sales and business development does
 * without it.
 */
const SERVICE: FieldRow = [
  'serviceConfig',
  '服务方式',
  'Service',
  'SelectParamWidget',
  { paramCode: 'serviceConfig', editableInList: true, width: 160, ...apart },
];
const SALES_AND_BD = [SALES, user('bdMG', 'BD经理', 'Business development', ['BD'])];
/**
 * One manager's operations can be kept as op1 or as the pair op2 and op3. Both are fields of the
 * same table, and each of the two templates shows only one kind.
 */
const OWN_OP = user('op1', '专属运营经理', 'Own operations', ['OP']);
const SHARED_OPS = [
  user('op2', '共享运营经理一', 'Shared operations 1', ['OP']),
  user('op3', '共享运营经理二', 'Shared operations 2', ['OP']),
];

const ADD = { btnName: '新增', enName: 'Add', type: 'primary', onClick: 'onAddRow' };
/** A phone opens each row in a form, which has the same template as the list: it isn't searched there, but saved. */
const IN_SEARCH = 'state.refData._rootQueryListComponent';
/**
 * Search and reset appear only while the list component exists, and save only while it doesn't, so
 * the two sets never show together. The expressions are strings for the screen to evaluate, which
 * is why the negation is put in front as text.
 */
const searching = (reset: string) => [
  ...[SEARCH, { ...RESET, onClick: reset }].map((button) => ({ ...button, showExpression: IN_SEARCH })),
  { ...SAVE, showExpression: `!${IN_SEARCH}` },
];
/**
 * Every column can also be searched, because the search fields are taken from the rows themselves.
 * Pass reset when the screen has a handler of its own, as the list for sales and business
 * development does with onMyReset.
 */
const mapping = (rows: readonly FieldRow[], reset = 'onReset') =>
  list(rows, {
    search: rows.map(([name]) => name),
    searchButtons: searching(reset),
    buttons: [ADD],
    isCloseModalOnSave: true,
  });

/**
 * Handed only to the three mapping templates; the others get no such setting.
 */
const CUSTOMER = { serviceName: 'customer' };

/**
 * The third argument is empty for the four hand-over forms, while the lists name the resource that
 * their rows come from. The two templates for operations share one resource, so a row saved
 * through one also belongs to the other.
 */
export const examples = [
  template(
    'SalesChangeDetail',
    ['变更主管户经理', 'New relationship manager'],
    '',
    change([CUSTOMERS, to(['新主管户经理', 'New manager'], ['Sales', 'SalesHead'])]),
  ),
  template(
    'BDChangeDetail',
    ['变更BD经理', 'New business developer'],
    '',
    change([CUSTOMERS, to(['新BD经理', 'New business developer'], ['BD', 'BDHead'])]),
  ),
  template(
    'OPChangeDetailSingle',
    ['OP变更明细（单个用户）', 'New operations for a customer'],
    '',
    change([
      ['custName', '客户名称', 'Customer', 'DisplayWidget'],
      ['preOP', '原运营经理', 'Operations before', 'DisplayWidget', names, { type: 'array' }],
      OPS,
    ]),
  ),
  template(
    'OPChangeDetailBatch',
    ['OP变更明细（批量）', 'New operations for several customers'],
    '',
    change([CUSTOMERS, OPS]),
  ),
  template(
    'OPChange',
    ['OP变更', 'Operations'],
    'customer_basic_info_res',
    list(NOW, {
      search: ['custId', 'custName'],
      buttons: [{ btnName: '变更OP', enName: 'Change operations', type: 'primary', onClick: 'onChangeOP' }],
    }),
  ),
  template(
    'SalesChangeHistory',
    ['管户变更历史', 'Manager log'],
    'customer_manager_change',
    list(HISTORY, { search: ['custName', 'changeType', 'changeDate'] }),
  ),
  template(
    'OPChangeHistroty',
    ['OP变更历史', 'Operations log'],
    'customer_op_change_res',
    list(OP_HISTORY, {
      search: ['custName', 'changeDate'],
      searchButtons: [SEARCH, { ...RESET, onClick: 'showInfo' }, EXPORT],
    }),
  ),
  template(
    'SalesAndBDMapping',
    ['Sales与BD对应', 'Sales and BD'],
    'operation_working_mapping1',
    mapping(SALES_AND_BD, 'onMyReset'),
    CUSTOMER,
  ),
  template(
    'OPWorkingMapping',
    ['OP对应关系', 'Sales and OP'],
    'operation_working_mapping',
    mapping([SERVICE, SALES, OWN_OP]),
    CUSTOMER,
  ),
  template(
    'OPWorkingMapping2',
    ['OP对应关系', 'Sales and OP'],
    'operation_working_mapping',
    mapping([SERVICE, SALES, ...SHARED_OPS]),
    CUSTOMER,
  ),
];
