/** The guarantees of a limit, of its amendment, and of what was paid out. */
import { amount, apart, type FieldRow, fields, innerList, together, wide } from '@backend/exampleData/templates';

/**
 * Spread last in the rows of `guaranteesBefore`, so that `editableInList: false` and whatever
 * `apart` sets win over the column's own options there.
 */
const read = { editableInList: false, ...apart };

/**
 * An expression kept as text and evaluated against the row's form data. It is used bare for
 * `isMust` and `showExpression`, and behind `$!` for `disabled`, where the negation covers the
 * whole `includes` call. With type '1' the asset kind is therefore disabled and not required; with
 * '2' or '3' it is open and required.
 */
const hasAssets = "['2', '3'].includes(formData.guaranteeType)";

/**
 * These are the columns of the list, while the ASSETS fields join the row but stay out of
 * `displayColumns`. Choosing a guarantor also fills `guarantorId`, `guarantorEnglishName` and
 * `guarantorCode` through `mapValues`, though no column exists for them. The sheet import
 * describes its items with the same rows, so a column renamed here changes the list, its earlier
 * version and the import together.
 */
const GUARANTEES: FieldRow[] = [
  [
    'guaranteeType',
    '担保方式',
    'Kind',
    'SelectParamWidget',
    { must: true, paramCode: 'guaranteeType', defaultValue: '1', width: 120, ...apart },
  ],
  [
    'assetsType',
    '押品类型',
    'Assets',
    'SelectParamWidget',
    { paramCode: 'repledgeType', width: 130, disabled: `$!${hasAssets}`, isMust: hasAssets, ...apart },
  ],
  [
    'guarantorName',
    '担保方',
    'Given by',
    'QueryListPopupWidget',
    {
      must: true,
      width: 260,
      serviceName: 'customer',
      queryCode: 'partyChoice',
      queryListProps: {
        initFormData: { custType: 'BP' },
        getDocumentsBySqlCodeParamObject: '$:context.props.refData.getGuarantorQuery',
        wrapColumns: '$:context.props.refData.wrapColumnsRealControl',
      },
      mapValues: {
        guarantorId: 'uniqueId',
        guarantorType: 'guarantorType',
        guarantorName: 'content.formData.custName',
        guarantorEnglishName: 'content.formData.custEnglishName',
        guarantorCode: 'content.formData.custId',
      },
    },
  ],
  ['guarantorType', '主体类型', 'Party', 'DisplayWidget', { paramCode: 'partyKind', width: 100, ...apart }],
  ['relation', '与债务人关系', 'Relation', 'InputWidget', { width: 160, ...apart }],
];

/** What is mortgaged or pledged; a row opened shows it. */
const ASSETS: FieldRow[] = [
  ['assetsName', '押品名称', 'Asset', 'InputWidget', { showExpression: hasAssets }],
  ['assetsNo', '权证编号', 'Certificate no.', 'InputWidget', { showExpression: hasAssets }],
  ['assetsValue', '评估价值', 'Appraised at', 'InputNumberWidget', { ...amount, showExpression: hasAssets }],
  ['assetsDate', '评估日期', 'Appraised on', 'DateWidget', { showExpression: hasAssets }],
  ['assetsPlace', '所在地', 'Place', 'InputWidget', { ...wide, showExpression: hasAssets }],
];

/** Who stands in, and with what; the form's page knows who can. */
export const guarantees = (name: string, chinese: string, english: string, more?: object): FieldRow =>
  innerList(
    name,
    chinese,
    english,
    [...GUARANTEES, ...ASSETS],
    { wrapColumns: '$refData.wrapGuaranteeColumns', ...more },
    { displayColumns: Object.fromEntries(GUARANTEES.map(([column]) => [column, {}])) },
  );

/** The same as it was before, for whoever decides on the change. */
export const guaranteesBefore = (name: string, chinese: string, english: string, more?: object): FieldRow =>
  innerList(
    name,
    chinese,
    english,
    GUARANTEES.map(([column, title, english, widget, options]): FieldRow => {
      // Only the code list and the width survive from the options, so required marks, defaults and
      // the customer query do not reach the earlier version. Columns with a `paramCode` keep their
      // widget, because they hold codes that need the parameter list to be readable; the rest
      // become plain inputs, which turns the guarantor popup into text.
      const { paramCode, width } = options as { paramCode?: string; width?: number };
      return [column, title, english, paramCode ? widget : 'InputWidget', { paramCode, width, ...read }];
    }),
    { noAddButton: true, noRemoveButton: true, ...more },
    { hideOperationColumn: true },
  );

/** Takes the rows of a workbook into that list. */
export const importOfGuarantees = (targetField: string, showExpression: string): FieldRow => [
  'importedGuarantees',
  '导入担保信息',
  'Import security',
  'SheetImportLinkWidget',
  { linkName: '导入工作簿', doImportExcel: '$refData.doImportExcel', targetField, showExpression },
  { items: { type: 'object', ...together(fields([...GUARANTEES, ...ASSETS])) } },
];
