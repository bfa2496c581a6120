/** One form with every widget and its main settings, to look at: #/NewFormPageByCode?code=widgetGallery */
import { type FieldRow, fields, form, RESET, SAVE, SEARCH, template, together } from '@backend/exampleData/templates';
import type { ButtonRecord, UiConfig } from '@/admin/templates/types';
import { sheetData } from './parts/sheet';

/**
 * The two arrays belong together by position: A shows as 甲, B as 乙, C as 丙. An entry added to one
 * needs its partner in the other. Single choices take it whole, while levels puts it inside items,
 * since there each element is a choice.
 */
const LEVELS = { enum: ['A', 'B', 'C'], enumNames: ['甲', '乙', '丙'] };
/**
 * For fields that hold several values. It goes into the sixth place of a row, the schema part, and
 * can be spread where more is needed, as levels does to ask for distinct items.
 */
const list = { type: 'array' } as const;
/**
 * For values kept as numbers, even where the widget is a plain text box, as with codeNumber.
 * Spread with bounds it also limits them: steps takes 0 to 10 in halves, so 2.5 passes and 2.7
 * does not.
 */
const number = { type: 'number' } as const;
/**
 * For widgets whose value is an object with parts of its own, such as a time range, a mounted form
 * or the sheet.
 */
const record = { type: 'object' } as const;
/**
 * Shared by the tree for one document and the tree for several. The collection is the one that the
 * exampleRegion template below stores into, and name is a field of REGION. displayFiledName is the
 * key's spelling in settlement.ts too, so keep it.
 */
const REGIONS = { serviceName: 'archive', collectionName: 'example_region', displayFiledName: 'name' };

/**
 * A key is both the title of a group and its place in the form. A row reads name, Chinese title,
 * English title, widget, settings, schema; a row with a schema but no settings needs the empty
 * object to hold the fifth place. All groups end up in one form, so a field name must not occur
 * twice: answer and answers, level and levels are different fields. Texts that begin with $: or
 * $func: are expressions kept as text. In region, mapValues fills two fields from one choice:
 * region gets the document's name and regionCode its code.
 */
const GROUPS: Record<string, readonly FieldRow[]> = {
  文字: [
    ['name', '单行文字', 'One line', 'InputWidget', { maxLength: 20, defaultValue: '示例' }],
    ['website', '网址', 'Web address', 'URLWidget'],
    ['email', '邮箱', 'E-mail', 'EmailWidget', {}, { format: 'email' }],
    ['secret', '密码', 'Password', 'PasswordWidget'],
    ['color', '颜色', 'Colour', 'ColorWidget'],
    ['codeNumber', '数字文本框', 'Number as text', 'InputWidget', {}, number],
    ['remark', '多行文字', 'Several lines', 'TextAreaWidget', { maxLength: 200 }],
  ],
  数字: [
    ['amount', '金额', 'Amount', 'InputNumberWidget', { precision: 2, rules: [{ min: 0 }] }],
    ['count', '数量', 'Count', 'InputNumberWidget', {}, { type: 'integer' }],
    ['steps', '微调', 'Stepper', 'UpDownWidget', {}, { ...number, minimum: 0, maximum: 10, multipleOf: 0.5 }],
    ['share', '比例', 'Share', 'RangeWidget', {}, { ...number, minimum: 0, maximum: 100 }],
    ['term', '期限（月）', 'Months', 'TimeQuantumWidget', {}, number],
  ],
  日期与时间: [
    ['signedOn', '日期', 'Date', 'DateWidget', { defaultDate: '$:dayjs()' }],
    ['reportMonth', '月份', 'Month', 'DateWidget', { timeType: 'month' }],
    ['reportYear', '年份', 'Year', 'DateWidget', { timeType: 'year' }],
    ['paidAt', '日期时间', 'To the minute', 'DateWidget', { timeType: 'minute' as UiConfig['timeType'] }],
    ['pastDate', '不晚于今天', 'Not after today', 'DateWidget', { disableValues: '$:dayjs()', operator: '>' }],
    ['instant', '时间点', 'Point in time', 'DateTimeWidget'],
    ['time', '时间', 'Time', 'TimeWidget'],
    ['period', '日期范围', 'Period', 'DateRangeWidget', {}, list],
    ['officeHours', '时间范围', 'Office hours', 'TimeRangeWidget', {}, record],
    ['birthday', '分段日期', 'Date in parts', 'AltDateWidget', { colspan: 6 }],
    ['meeting', '分段日期时间', 'Time in parts', 'AltDateTimeWidget', { colspan: 12 }],
  ],
  参数: [
    ['currency', '参数选择', 'Parameter item', 'SelectParamWidget', { paramCode: 'Currency' }],
    [
      'marked',
      '带标记',
      'With marks',
      'SelectParamWidget',
      {
        paramCode: 'Currency',
        iconConfig: { CNY: { iconType: 'check', style: { color: 'green' } }, USD: { position: 'right' } },
      },
    ],
    ['rateTable', '参数单选', 'Radio buttons', 'RadioParamWidget', { paramCode: 'LPRrateLevel' }],
    [
      'answers',
      '参数多选',
      'Check boxes',
      'CheckboxesParamWidget',
      { paramCode: 'throughCondition', changeDisabled: '2' },
      list,
    ],
    [
      'industry',
      '参数树',
      'Parameter tree',
      'InputPopupWidget',
      { paramCode: 'CustomerIndustr', showAllName: true, onlyLeaf: true },
    ],
    ['currencyName', '参数名称', 'Name of a code', 'DisplayWidget', { paramCode: 'Currency', defaultValue: 'USD' }],
  ],
  选择: [
    ['level', '枚举选择', 'Listed values', 'SelectWidget', {}, LEVELS],
    [
      'levels',
      '枚举多选',
      'Several of them',
      'SelectWidget',
      {},
      { ...list, uniqueItems: true, items: { type: 'string', ...LEVELS } },
    ],
    ['answer', '单选', 'Radio buttons', 'RadioWidget', {}, LEVELS],
    ['agreed', '必须勾选', 'Must be checked', 'CheckboxWidget', {}, { type: 'boolean', const: true }],
    ['notify', '勾选', 'Check box', 'CheckboxWidget', {}, { type: 'boolean' }],
    ['roles', '角色', 'Roles', 'RoleMultiSelectWidget', {}, list],
    [
      'step',
      '页签',
      'Tabs',
      'TabsSelectWidget',
      {
        tabs: [
          { key: '1', tab: '甲' },
          { key: '2', tab: '乙' },
        ],
        defaultValue: '1',
      },
    ],
    ['tags', '列表文本', 'List as text', 'ArrayDisplayWidget', { separator: '、', defaultValue: ['甲', '乙'] }, list],
  ],
  人员与机构: [
    ['manager', '用户', 'User', 'RbacUserSelectWidget', { defaultValue: 'currentUser' }],
    ['members', '多个用户', 'Several users', 'RbacMultiUserSelectWidget', {}, list],
    ['department', '机构', 'Organisation', 'RbacGroupSelectWidget', { defaultValue: 'currentUserGroup' }],
    ['reviewer', '角色用户', 'User of a role', 'SelectUserFromRoleWidget', { roleCode: ['CA', 'Sales'] }],
    [
      'committee',
      '多个角色用户',
      'Users of roles',
      'SelectUserFromRoleWidget',
      { roleCode: ['CA', 'Sales', 'admin'] },
      list,
    ],
    ['managerName', '用户姓名', 'Name of a user', 'DisplayWidget', { type: 'user', defaultValue: 'user-lina' }],
    ['groupName', '机构名称', 'Its name', 'DisplayWidget', { type: 'group', defaultValue: 'org-leasing' }],
    ['createdOn', '审计字段', 'Audit field', 'AuditDisplayWidget', { target: 'createdTime' }],
  ],
  单据与数据: [
    [
      'region',
      '选择单据',
      'One document',
      'SelectSchemaWidget',
      { code: 'exampleRegion', serviceName: 'archive', mapValues: { region: 'name', regionCode: 'code' } },
    ],
    ['regionCode', '带出的值', 'Comes with it', 'InputWidget'],
    [
      'regions',
      '选择多个单据',
      'Several',
      'SelectMultiSchemaWidget',
      { code: 'exampleRegion', serviceName: 'archive' },
      list,
    ],
    ['place', '单据树', 'Document tree', 'SelectDocumentTreeWidget', REGIONS],
    ['places', '单据树多选', 'Several of a tree', 'SelectDocumentsTreeWidget', REGIONS, list],
    [
      'service',
      '服务数据',
      'Data of a service',
      'SelectDataWidget',
      {
        apiConfig: {
          url: '/api/param/paramitems/typename/Currency',
          params: {},
          idLocation: 'name',
          displayFieldLocation: 'shortName',
        },
      },
    ],
    [
      'serviceTree',
      '服务数据树',
      'Tree of a service',
      'SelectDataTreeWidget',
      {
        apiConfig: { getDataSource: { url: '/api/param/paramitems/typename/Currency', params: {} } },
        treeRecordMap: { id: 'id', value: 'name', title: 'shortName', parentId: 'none' },
      },
    ],
  ],
  文件与图片: [
    ['attachments', '附件', 'Attachments', 'FileUploadWidget'],
    ['localFile', '文件内容', 'File inside', 'FileWidget'],
    ['photo', '图片', 'Picture', 'PictureUploadWidget'],
    ['icon', '图标', 'Icon', 'ImageIconSelectWidget', { defaultValue: 'company' }],
    [
      'rows',
      '导入表格',
      'Workbook import',
      'SheetImportLinkWidget',
      { linkName: '导入明细', doImportExcel: '$func:arg1' },
      list,
    ],
    ['fileList', '附件列表', 'File list', 'FileListWidget', { paramCode: 'leaseType' }],
    ['filesByCatalogue', '按目录的附件', 'By catalogue', 'ShowFileListWithCatalogWidget'],
  ],
  列表与表格: [
    [
      'picked',
      '弹出列表',
      'List in a dialog',
      'QueryListPopupWidget',
      { queryCode: 'exampleRegionQuery', mapValues: { picked: 'name' } },
    ],
    [
      'queryList',
      '内嵌列表',
      'Embedded list',
      'QueryListWidget',
      { queryCode: 'exampleRegionQuery', saveQueryListDataToFormData: true },
      list,
    ],
    ['lists', '列表页签', 'Tabs of lists', 'TabsWidget', { queryCode: 'exampleRegionQuery' }],
    [
      'tabs',
      '页签组件',
      'Forms and lists under tabs',
      'ComponentTabsWidget',
      {
        tabs: [
          { title: '地区', componentName: 'QueryList', queryCode: 'exampleRegionQuery' },
          { title: '页签表单', componentName: 'SysDocumentEdit', code: 'tab-test' },
        ],
      },
    ],
    ['chart', '图表', 'Chart', 'BizChartsWidget', { bizchartsSchemaCode: 'custIndustryLoanChart' }],
    [
      'checklist',
      '模板表格',
      'Template table',
      'TableRefDocumentWidget',
      { code: 'exampleRegion', serviceName: 'archive' },
      list,
    ],
    ['mounted', '内嵌表单', 'Mounted form', 'TemplateMountWidget', { code: 'exampleRegion' }, record],
    ['rating', '评级', 'Rating', 'RatingWidget', { ratingCode: 'example' }, record],
    ['sheet', '表格数据', 'Sheet', 'SheetDataWidget', { defaultValue: { sheetData } }, record],
  ],
  代码: [
    [
      'script',
      '脚本',
      'Script',
      'CodeTextWidget',
      { dataType: 'string', mode: 'text', defaultValue: '金额 = 本金 + 利息' },
    ],
    [
      'settings',
      'JSON 文本',
      'JSON text',
      'JsonEditorWidget',
      { defaultValue: { 提醒天数: 7, 接收人: ['经理', '财务'] } },
      record,
    ],
    ['json', 'JSON 记录', 'JSON record', 'JsonObjectWidget', {}, record],
    ['map', '键值对', 'Keys and values', 'KeyValueMapWidget', { defaultValue: { 颜色: '青色' } }, record],
  ],
  链接: [
    ['homepage', '链接', 'Link', 'LinkWidget', { defaultValue: 'https://example.com/' }],
    [
      'linkButton',
      '链接按钮',
      'Link button',
      'LinkButtonWidget',
      { defaultValue: '打开', linkButtonProps: { onClick: '$func:true' } },
    ],
  ],
};

/**
 * Makes one set of fields for each group, in the order in which GROUPS lists them. The keys are
 * words, not whole numbers, so JavaScript keeps that order; a key such as '1' would move to the
 * front.
 */
const gallery = Object.entries(GROUPS).map(([group, rows]) => fields(rows, { group }));

/**
 * The gallery's second button, beside SAVE. The handler is given by its name, as a schema holds
 * data and no functions.
 */
const LATER: ButtonRecord = {
  btnName: '暂存',
  enName: 'Save for later',
  type: 'default',
  onClick: 'saveButNotValidHandler',
};

/**
 * Serves two templates, the document and the query over it. The gallery reads these names as well:
 * region maps name and code, picked and the document trees use name. Renaming a field here means
 * changing those settings and the columns below.
 */
const REGION: FieldRow[] = [
  ['code', '区号', 'Code', 'InputWidget', { must: true }],
  ['name', '地区', 'Region', 'InputWidget', { must: true }],
];
/**
 * Both columns must be names from REGION. The document uses this as it is, while the query spreads
 * it and adds the collection to search, so a column added here shows up in both lists.
 */
const listSchema = { displayColumns: { code: {}, name: {} } };

/**
 * The gallery opens the other three by their codes, so exampleRegion, exampleRegionQuery and
 * tab-test have to stay as they are spelled there. In the gallery, required stands after the
 * spread, so this list holds whatever together returns; of its six names, name and manager start
 * with a default, and the other four wait for an entry. The query takes only the properties of the
 * region form and sets its own buttons, to search instead of save. The collections are also listed
 * in showcase/rules/engines.ts, where a new one needs its line.
 */
export const examples = [
  template('widgetGallery', '控件一览', 'example_widgets', {
    type: 'object',
    'ui:groupOrder': Object.keys(GROUPS),
    ...together(...gallery),
    required: ['name', 'amount', 'currency', 'answers', 'manager', 'answer'],
    buttons: [SAVE, LATER],
  }),
  template('exampleRegion', ['地区', 'Regions'], 'example_region', { ...form(REGION), listSchema }),
  template('exampleRegionQuery', '地区', 'example_region', {
    type: 'object',
    properties: form(REGION).properties,
    buttons: [SEARCH, RESET],
    listSchema: { ...listSchema, collectionName: 'example_region' },
  }),
  // What the dialogs of link buttons hold.
  template(
    'tab-test',
    '页签表单',
    'example_tabs',
    form([
      ['title', '标题', 'Title'],
      ['note', '备注', 'Note', 'InputWidget', {}, { section: '其他信息' }],
    ]),
  ),
];
